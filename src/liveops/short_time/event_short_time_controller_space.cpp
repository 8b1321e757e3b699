// Into the event's space, out of it again, and the event's end.
#include <algorithm>

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "core/event_manager.h"
#include "engine/core/contain.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/event_icon.h"
#include "liveops/short_time/event_short_time_aside.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "liveops/short_time/map/event_short_time_in_map_controller.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/screens/card_info_view.h"
#include "net/game_server_commands.h"
#include "net/messages/queryEventResponse.pb.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/promotions/promotion_system.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/second_click.h"
#include "ui/ui_state.h"

namespace Orvale {

// Both ways the record is saved before anything changes: power is kept under a key of each space.
void EventShortTimeController::EnterSpace() {
    DSystem& game = *DSystem::instance();
    GunSystem& guns = *GunSystem::instance();
    game.SaveGameLocal();
    guns.NormalSpaceFirePower = guns.GetFirePowerUI();
    game.SetMissiontype(MissionType::EventShortTime);
    CurMyState = MyState::InSpecialSpaceEvent;  // from here on all that the event has a copy of is the copy

    LoadSpecialTables();
    PopupController::Instance()->ClearPopup();
    GiveDefaultGuns();
    guns.ReCalculatePower();
    if (EventShortTimeAside::FirstVisit.Get() == 1) {
        AppsflyerEventTracking::TrackEnterEventShortTime(CurEvent);
        EventShortTimeAside::FirstVisit.Set(0);
        if (StartEventPlayerGachaLevelInited.Get() == 0) {
            StartEventPlayerGachaLevel.Set(BoxGachaManager::PlayerGachaLevel.Get(Space::Normal));
            StartEventPlayerGachaLevelInited.Set(1);
        }
        EventShortTimePrize::SetCashMultiplierBeginEvent(EventShortTimePrize::CashMultiplierNow());
        EventFirstShow->SetActive(true);
        IgnoreSecondClick();
    } else {
        PromotionSystem::instance()->CheckUnlockPromotionPacks();
        PromotionSystem::instance()->CheckShowPromotionPacks();
    }
    LoadSomeUserData();
    game.SaveGameLocal();
    EventShortTimeBattleController::instance()->Init();
}

void EventShortTimeController::GiveDefaultGuns() {
    auto& user = *DSystem::instance()->userData;
    int slot = DataPlayerDefault::Default_SlotEqui1;
    const bool isUnarmed = user.EquipedItems().empty();
    for (const ItemConfig* gun : ConfigManager::instance()->configItem()->GetAllConfigDefault()) {
        user.Inventory()[gun->idItem] = user.GunLevel();
        user.Unlockinventory()[gun->idItem] = DataPlayerDefault::Default_Level;
        int& ammo = user.ammoInventory[gun->idItem];  // both spaces share it
        ammo = std::max(ammo, DataPlayerDefault::Default_Ammo);
        if (isUnarmed) user.EquipedItems()[slot++] = gun->idItem;
    }
}

void EventShortTimeController::LeaveSpace() {
    DSystem& game = *DSystem::instance();
    game.SaveGameLocal();
    EventShortTimeBattleController::instance()->Dispose();
    CurMyState = MyState::InNormalSpaceEvent;
    if (game.missiontype() == MissionType::EventShortTime) game.SetMissiontype(MissionType::Normal);
    DropSpecialTables();
    GunSystem::instance()->ReCalculatePower();
    PromotionSystem::instance()->CheckUnlockPromotionPacks();
    PopupController::Instance()->RemovePopup();  // whatever is open closes
    ControlMapView::ShowOffers();                // those that have waited for him, too
}

// Power is counted for the space that it was read in, with the gun levels of that space.
void EventShortTimeController::InNormalSpace(const std::function<void()>& grant) {
    const bool isAway = IsInSpecialSpace();
    if (isAway) DSystem::instance()->SaveGameLocal();
    *ForceNormalSpace = true;
    auto& gunLevels = ConfigManager::instance()->configUpgradeDPS;
    if (isAway) {
        gunLevels.Drop();
        GunSystem::instance()->ReCalculatePower();
    }
    engine::Contain(Instance.Get(), grant);
    *ForceNormalSpace = false;
    if (!isAway) return;
    if (const auto& bundle = Instance->assetBundleConfig)
        VAzaveziru::ConfigLoader::LoadConfigDirect(gunLevels, *bundle, "ConfigUpgradeDPS");
    GunSystem::instance()->ReCalculatePower();
    ControlMapHelper::UpdateGoldAndCash();
}

// What is open, and what screens have chosen, belongs to the other space. What an ad still owes may belong to
// this one.
void EventShortTimeController::RefreshScreens() const {
    GUIManager::UIState()->WeaponShopData.SelectedWpId = 0;
    GUIManager::UIState()->UpdateWeaponShopData(-1, false);
    if (DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP && ControlMapView::instance())
        ControlMapView::instance()->Refresh();
    ControlMapHelper::UpdateGoldAndCash();
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});
    if (const auto cards = CardInfoView::Instance()) cards->SelectedCard = nullptr;
    if (const auto& ads = AdVideoManager::Instance()) ads->ReclaimRewardWhenStartGame();
    if (const auto& overlay = EventShortTimeInMapController::Instance)
        overlay->SetMyState(IsInSpecialSpace() ? EventShortTimeInMapController::MyState::FadingSpecialSpace
                                               : EventShortTimeInMapController::MyState::FadingNormalSpace);
}

// ---- The end

void EventShortTimeController::BeginCollecting() {
    newEvent = false;
    const auto& milestones = ConfigManager::instance()->ConfigEventShortTimeMilestone.Get()->records;
    const bool hasReachedNone =
        milestones.empty() || GetMilestoneCount() < milestones.front()->MissionFinished;
    if (hasReachedNone && DSystem::instance()->userData->EST_battleCompleted.Max() < 1)
        SetMyState(MyState::EndEvent);
}

void EventShortTimeController::End() {
    ClearDataEvent();
    SetMyState(MyState::None);
    QueryEventCommand("EVENT_SHORT_TIME").SendCommand([this](int code, const QueryEventResponse& answer) {
        OnNextEvent(code, answer);
    });
}

}  // namespace Orvale
