#include "meta/boxes/owed_prizes.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_boss_scales.h"
#include "core/is_one_of.h"
#include "engine/input/screen.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/combo_card_box_system.h"
#include "tutorial/qz2_tutorial_controller.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Prize, kind, id, amount, location, item)

namespace {

constexpr StoredJson<std::vector<Prize>> kOwedPrizes{{"owed_prizes"}};

bool IsMapAlone() {
    return GUIManager::instance()->IsCurrentView<Screen_WorldMapView>() &&
           GuiManager::instance()->CheckOnWorldMap() &&
           !PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost) &&
           !QZ2TutorialController::IsRunning();
}

}  // namespace

void OwedPrizes::Add(const Prize& prize) {
    if (prize.kind == Prize::Kind::Nothing) return;
    if (prize.kind == Prize::Kind::PackBox) return ComboCardBoxSystem::SetOpeningBoxes({prize.id});
    std::vector<Prize> prizes = kOwedPrizes.Get();
    prizes.push_back(prize);
    kOwedPrizes.Set(prizes);
}

std::vector<Prize> OwedPrizes::All() {
    std::vector<Prize> prizes = kOwedPrizes.Get();
    for (const int box : ComboCardBoxSystem::OpeningBoxes())
        prizes.push_back(
            {.kind = Prize::Kind::PackBox, .id = box, .location = BoxEarnLocation::COMBOCARDBOX});
    return prizes;
}

bool OwedPrizes::Strike(const Prize& prize) {
    if (prize.kind == Prize::Kind::PackBox) return ComboCardBoxSystem::SetOpenedBox(prize.id);
    std::vector<Prize> prizes = kOwedPrizes.Get();
    const auto owed = std::ranges::find(prizes, prize);
    if (owed == prizes.end()) return false;
    prizes.erase(owed);
    kOwedPrizes.Set(prizes);
    return true;
}

void OwedPrizes::KeepFromEvent() {
    using enum Prize::Kind;
    std::vector<Prize> kept = kOwedPrizes.Get(Space::Normal);
    for (const Prize& prize : kOwedPrizes.Get(Space::Event))
        if (IsOneOf(prize.kind, {Gold, Skin, HijackTicket, RaidBossTicket, LuckySpinnerTicket})) kept.push_back(prize);
    kOwedPrizes.Set(kept, Space::Normal);
    kOwedPrizes.Set({}, Space::Event);
}

BoxItemData OwedPrizes::BoxOf(const Prize& prize) {
    const auto scale = [&] {
        return ConfigManager::instance()->configRewardScaleRaidboss()->GetRaidBossRewardScaleRewardById(prize.id);
    };
    BoxItemData box =
        prize.kind == Prize::Kind::Cards
            ? BoxGachaManager::GenerateCardReward(CardRarity{prize.id}, prize.amount, prize.location)
        : prize.location == BoxEarnLocation::RAIDBOSS
            ? BoxGachaManager::RaidBossBox(prize.amount, scale())
            : BoxGachaManager::GenerateNewBoxData(prize.id, 0, prize.location, 0);
    box.isPaid = true;
    return box;
}

bool OwedPrizes::HandOver(const Prize& prize, Vec3 from) {
    return Trade{.allowed = [&] { return Strike(prize); }}.Make([&] {
        DSystem& game = *DSystem::instance();
        if (prize.kind == Prize::Kind::Cash) {
            game.AddGameMoney(prize.amount, TradeFeature::LuckyWheel, false, {}, prize.item);
            RewardReceivedManager::instance()->AddCash(prize.amount, from, true);
        } else if (prize.kind == Prize::Kind::Gold) {
            game.AddPayMoney(prize.amount, TradeFeature::LuckyWheel, false, prize.item);
            RewardReceivedManager::instance()->AddGold(prize.amount, from, true);
        } else {
            BoxGachaManager::OpenAtOnce(BoxOf(prize));
        }
    });
}

void OwedPrizes::HandOverOnMap() {
    const std::vector<Prize> prizes = All();
    if (!prizes.empty() && IsMapAlone()) HandOver(prizes.front(), Vec3(Screen::Size() / 2));
}

}  // namespace Orvale
