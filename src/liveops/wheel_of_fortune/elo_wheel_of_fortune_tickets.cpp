#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"
#include "game/helpers/numbers.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_view.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "shop/money_button.h"
#include "terms/quest_type.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

// The popups in which the player gets tickets for the wheel of fortune: one with quests, and one that sells
// packs of tickets for real money. The top bar shows how many tickets he has.
namespace Orvale {

using Events = EventLiveOpsController;
using FortuneData = EventLiveOpsWheelOfFortuneData;

DESCRIBE(ELO_WheelOfFortuneQuestComponent, iconQuest, txtDesc, txtTicket, txtProgress, btnClaim,
         OnButtonClaimReward)
DESCRIBE(ELO_WheelOfFortuneQuestView, quests, OnButtonClose)
DESCRIBE(ELO_WheelOfFortuneTicketPack, txtPackName, txtValue, btnBuy, OnButtonBuy)
DESCRIBE(ELO_WheelOfFortuneShopTicketView, packs, OnButtonClose)
DESCRIBE(ELOWheelOfFortuneTicketPanel, txtRemainTicket, Dummy, OnClickBuy)

namespace {

const ELOConfigWheelOfFortune& FortuneTables() { return *Events::CurrentConfig<ELOConfigWheelOfFortune>(); }

const char* PictureOfQuest(int type) {
    switch (DailyQuestType{type}) {
        case DailyQuestType::PlayVideo:
            return "img_icon_quest_watch_ads";
        case DailyQuestType::KillBoss:
            return "img_icon_quest_kill_boss";
        case DailyQuestType::KillZombies:
            return "img_icon_quest_kill_zombies";
        case DailyQuestType::Headshot:
            return "img_icon_quest_head_shot";
        default:
            return "img_icon_quest_login";
    }
}

}  // namespace

// ---- Quests

void ELO_WheelOfFortuneQuestComponent::SetQuestInfo(const ConfigELOQuestRecord& row) {
    constexpr int kDoneText = 102386;
    quest = &row;
    const auto [progress, claims] = ELOWheelOfFortuneController::StateOf(row);
    const int objective = ELOWheelOfFortuneController::ObjectiveOf(row, claims);
    const bool isDone = claims > row.limit;  // the player has claimed the quest as often as possible
    iconQuest->SetPicture(Events::GetSpriteRGBA(PictureOfQuest(row.questType)));
    txtTicket->SetText("x{0}", row.ticketReward);
    txtDesc->SetTextId(row.descriptionID, objective);
    if (isDone)
        txtProgress->SetTextId(kDoneText);
    else
        txtProgress->SetText("{0}/<color=Blue>{1}</color>", DUtil::GetStringFormatNum(progress),
                             DUtil::GetStringFormatNum(objective));
    btnClaim->SetInteractable(!isDone && progress >= objective);
}

void ELO_WheelOfFortuneQuestComponent::OnButtonClaimReward() {
    ELOWheelOfFortuneController::ClaimQuest(*quest);
    SetQuestInfo(*quest);
}

void ELO_WheelOfFortuneQuestView::Render(UIState*) {
    quests.Show(FortuneTables().ConfigELOQuest->records,
                [](ELO_WheelOfFortuneQuestComponent& line, const auto* quest) { line.SetQuestInfo(*quest); });
}
void ELO_WheelOfFortuneQuestView::OnButtonClose() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

// ---- Packs

namespace {

// The shop doesn't sell tickets that the player can't use. A pack is for sale if there are prizes left for
// all of its tickets. The smallest pack is for sale as long as he can use one of its tickets.
bool IsOfUse(const ConfigELOEventTicketPackRecord& pack) {
    const FortuneData& data = *Events::CurrentProgress<FortuneData>();
    const auto [won, all] = FortuneTables().Progress(data);
    const auto usableTickets = all - won - data.RemainTicket;  // further tickets, beside those that he has
    const bool isSmallest =
        &pack == *std::ranges::min_element(FortuneTables().ConfigELOEventTicketPack->records, {},
                                           &ConfigELOEventTicketPackRecord::Value);
    return usableTickets >= (isSmallest ? 1 : pack.Value);
}

}  // namespace

void ELO_WheelOfFortuneTicketPack::InitPackData(const ConfigELOEventTicketPackRecord& row) {
    pack = &row;
    txtPackName->SetTextId(row.PackName);
    txtValue->SetText("x{0}", row.Value);
    // `row.SKU` is only a number. configSKU has the product's name in the platform's store.
    btnBuy->Offer(ConfigManager::instance()->configSKU()->GetSKUByID(row.SKU), row.Price);
    btnBuy->Button().SetInteractable(IsOfUse(row));
}

void ELO_WheelOfFortuneTicketPack::OnButtonBuy() {
    Events::Purchase(
        ConfigManager::instance()->configSKU()->GetSKUByID(pack->SKU), pack->Price,
        {.EventName = Events::Instance->CurEventName, .Tickets = pack->Value},
        [] { GUIManager::instance()->RefreshView(Popup_ELO_WheelOfFortuneShopTicketView::DescribedType()); });
}

void ELO_WheelOfFortuneShopTicketView::Render(UIState*) {
    packs.Show(FortuneTables().ConfigELOEventTicketPack->records,
               [](ELO_WheelOfFortuneTicketPack& line, const auto* pack) { line.InitPackData(*pack); });
}
void ELO_WheelOfFortuneShopTicketView::OnButtonClose() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

// ---- The top bar

void ELOWheelOfFortuneTicketPanel::OnFrame() {
    const auto& controller = *ELOWheelOfFortuneController::instance();
    const bool isShown = controller.EnterEvent && !controller.EndEvent;
    Dummy->SetActive(isShown);
    const auto* const data = isShown ? Events::CurrentProgress<FortuneData>() : nullptr;
    if (data) txtRemainTicket->SetText(DUtil::GetStringFormatNum(data->RemainTicket));
}

void ELOWheelOfFortuneTicketPanel::OnClickBuy() {
    GUIManager::instance()->ShowView<Popup_ELO_WheelOfFortuneShopTicketView>();
}

}  // namespace Orvale
