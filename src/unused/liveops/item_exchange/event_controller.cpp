#include "unused/liveops/item_exchange/event_controller.h"

#include <algorithm>
#include <array>

#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "terms/sub_map_state.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(EventItemController, iconReward, progressBar, numberReward, numberEventItem, buttonChange,
         BtnChangeClick)
DESCRIBE(EventController, listEventItems, numberItemsCollected, dropItemIn, number, eventDialog, sprite,
         ShowEvent, HideEvent, BtnExit)

namespace {

int& ExchangeCount(const std::string& key) { return DSystem::instance()->userData->eventItems[key]; }

engine::Ref<engine::Picture> PictureOf(eEventReward reward) {
    constexpr std::array kPictures{"Icon_Gold0", "ItemAID",  "ItemGra",    "InfiBullet",  "50Dam",
                                   "DoubleCash", "NoReload", "30Firerate", "DoubleFatal", "NeverRepair"};
    return GUIManager::instance()->GetSpriteRGBA(kPictures.at(engine::Index(reward)));
}

}  // namespace

void EventItemController::UpdateValue(EventController& screen, const EventItemData& entry) {
    eventController = screen;
    data = entry;
    iconReward->SetPicture(PictureOf(entry.rewardType));
    numberReward->SetText(entry.numberReward);
    numberEventItem->SetText(entry.numberEventItem);
    const bool isClaimed = ExchangeCount(entry.vitualIDEventItem) == 1;
    const float share =
        static_cast<float>(ExchangeCount(entry.idEventItem)) / static_cast<float>(entry.numberEventItem);
    progressBar->SetAmount(std::min(share, 1.0f));
    buttonChange->SetInteractable(share >= 1 && !isClaimed);
    if (isClaimed) buttonChange->SetText("received");
}

// The items are not used up. Only gold is still a thing of the game.
void EventItemController::BtnChangeClick() {
    const bool isTaken =
        Trade{.allowed = [this] { return ExchangeCount(data.vitualIDEventItem) == 0; }}.Make([this] {
            ExchangeCount(data.vitualIDEventItem) = 1;
            if (data.rewardType == eEventReward::PayMoney)
                DSystem::instance()->AddPayMoney(data.numberReward, TradeFeature::EventF1F2);
        });
    if (!isTaken || !eventController) return;
    eventController->ShowDialog(PictureOf(data.rewardType), data.numberReward);
    UpdateValue(*eventController, data);
}

void EventController::ShowEvent() {
    eventDialog->SetActive(false);
    if (!isActive()) return;
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_EVENT);
    numberItemsCollected->SetText(ExchangeCount(eventData->currentIdEventItem));
    listEventItems.Show(eventData->requireList, [this](EventItemController& row, const EventItemData& entry) {
        row.UpdateValue(*this, entry);
    });
}

void EventController::HideEvent() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_EVENT) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void EventController::ShowDialog(const engine::Ref<engine::Picture>& picture, int amount) {
    eventDialog->SetActive(true);
    sprite->SetPicture(picture);
    number->SetText(amount);
}

void EventController::OnFrame() {
    if (isActive())
        dropItemIn->SetText(DUtil::TimeToString(eventData->endDateItemDropping.ToFileTime() -
                                                ServerConfigManager::instance()->lServerTime()));
}

}  // namespace Orvale
