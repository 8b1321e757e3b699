// The player enters the event's space, leaves it again, and collects his rewards at the event's end. A
// "space" is one of his two games: the normal one, and the one that he has in the short-time event.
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

// EnterSpace and LeaveSpace first save the player's record, while it is still that of the old space. Some
// values, such as his power, are saved under a key that depends on the space.
void EventShortTimeController::EnterSpace() {
    DSystem& game = *DSystem::instance();
    GunSystem& guns = *GunSystem::instance();
    game.SaveGameLocal();
    guns.NormalSpaceFirePower = guns.GetFirePowerUI();  // analytics report this power during the event, too
    game.SetMissiontype(MissionType::EventShortTime);
    // From here on, functions such as UserData::Inventory() and StoredInt::Get() use the event's values.
    CurMyState = MyState::InSpecialSpaceEvent;

    LoadSpecialTables();
    PopupController::Instance()->ClearPopup();  // all popups that wait belong to the normal game
    GiveDefaultGuns();
    guns.ReCalculatePower();
    if (EventShortTimeAside::FirstVisit.Get() == 1) {
        AppsflyerEventTracking::TrackEnterEventShortTime(CurEvent);
        EventShortTimeAside::FirstVisit.Set(0);
        if (StartEventPlayerGachaLevelInited.Get() == 0) {  // a level that is already noted stays
            StartEventPlayerGachaLevel.Set(BoxGachaManager::PlayerGachaLevel.Get(Space::Normal));
            StartEventPlayerGachaLevelInited.Set(1);
        }
        EventShortTimePrize::SetCashMultiplierBeginEvent(EventShortTimePrize::CashMultiplierNow());
        EventFirstShow->SetActive(true);  // the greeting
        IgnoreSecondClick();  // a double click on the button that leads here would close the greeting
    } else {                  // on the first visit, OnCloseEventFirstShow does the same
        PromotionSystem::instance()->CheckUnlockPromotionPacks();
        PromotionSystem::instance()->CheckShowPromotionPacks();
    }
    LoadSomeUserData();  // the quests of the event
    game.SaveGameLocal();
    EventShortTimeBattleController::instance()->Init();
}

// Gives the player the guns that everybody begins with. If he has equipped none, he gets them all equipped.
void EventShortTimeController::GiveDefaultGuns() {
    auto& user = *DSystem::instance()->userData;
    int slot = DataPlayerDefault::Default_SlotEqui1;  // the first place for an equipped gun
    const bool isUnarmed = user.EquipedItems().empty();
    for (const ItemConfig* gun : ConfigManager::instance()->configItem()->GetAllConfigDefault()) {
        // The guns that he owns, with their level, and the guns that he can buy
        user.Inventory()[gun->idItem] = user.GunLevel();
        user.Unlockinventory()[gun->idItem] = DataPlayerDefault::Default_Level;
        int& ammo = user.ammoInventory[gun->idItem];  // ammunition is the same in both spaces
        ammo = std::max(ammo, DataPlayerDefault::Default_Ammo);
        if (!isUnarmed) continue;
        user.EquipedItems()[slot] = gun->idItem;
        ++slot;
    }
}

void EventShortTimeController::LeaveSpace() {
    DSystem& game = *DSystem::instance();
    game.SaveGameLocal();
    EventShortTimeBattleController::instance()->Dispose();
    CurMyState = MyState::InNormalSpaceEvent;  // from here on, the values of the normal game are used again
    if (game.missiontype() == MissionType::EventShortTime) game.SetMissiontype(MissionType::Normal);
    DropSpecialTables();
    GunSystem::instance()->ReCalculatePower();
    PromotionSystem::instance()->CheckUnlockPromotionPacks();
    // The open popup closes with the event's screens (BackToWorldMap), so it leaves the queue.
    PopupController::Instance()->RemovePopup();
    ControlMapView::ShowOffers();  // offers of the normal game have waited until now
}

// Calls `grant` as if the player were in his normal game, so that he gets a reward there. If he is in the
// event, the normal table of gun levels and his normal power apply during the call.
void EventShortTimeController::InNormalSpace(const std::function<void()>& grant) {
    const bool isInEvent = IsInSpecialSpace();
    if (isInEvent) DSystem::instance()->SaveGameLocal();
    *ForceNormalSpace = true;
    auto& gunLevels = ConfigManager::instance()->configUpgradeDPS;
    if (isInEvent) {
        gunLevels.Drop();  // the normal table is loaded when it is next used
        GunSystem::instance()->ReCalculatePower();
    }
    engine::Contain(Instance.Get(), grant);  // even after an error in `grant`, the lines below run
    *ForceNormalSpace = false;
    if (!isInEvent) return;
    if (const auto& bundle = Instance->assetBundleConfig)
        VAzaveziru::ConfigLoader::LoadConfigDirect(gunLevels, *bundle, "ConfigUpgradeDPS");
    GunSystem::instance()->ReCalculatePower();
    ControlMapHelper::UpdateGoldAndCash();
}

// Runs after each change of the space. The map and the choices in other screens, such as the selected gun,
// still belong to the old space.
void EventShortTimeController::RefreshScreens() const {
    GUIManager::UIState()->WeaponShopData.SelectedWpId = 0;  // the next line selects the first equipped gun
    GUIManager::UIState()->UpdateWeaponShopData();
    if (DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP && ControlMapView::instance())
        ControlMapView::instance()->Refresh();
    ControlMapHelper::UpdateGoldAndCash();
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});  // an open shop shows its goods anew
    if (const auto cards = CardInfoView::Instance()) cards->SelectedCard = nullptr;
    // An ad may still owe a reward for the new space, because the game ended while the ad was running.
    if (const auto& ads = AdVideoManager::Instance()) ads->ReclaimRewardWhenStartGame();
    if (const auto& overlay = EventShortTimeInMapController::Instance)
        overlay->SetMyState(IsInSpecialSpace() ? EventShortTimeInMapController::MyState::FadingSpecialSpace
                                               : EventShortTimeInMapController::MyState::FadingNormalSpace);
}

// ---- The end

// The event is over. If the player has neither reached a milestone nor won a battle, he gets no reward, and
// the event is removed at once. Else he collects his rewards with a tap on the event's icon (EventRankView).
void EventShortTimeController::BeginCollecting() {
    newEvent = false;  // the flag was only about the event that is over now
    const auto& milestones = ConfigManager::instance()->ConfigEventShortTimeMilestone.Get()->records;
    // In spite of its name, `MissionFinished` can also be a number of bosses or tokens.
    const bool hasReachedNone =
        milestones.empty() || GetMilestoneCount() < milestones.front()->MissionFinished;
    if (hasReachedNone && DSystem::instance()->userData->EST_battleCompleted.Max() < 1)
        SetMyState(MyState::EndEvent);
}

// All rewards are collected. The server is asked for the next event.
void EventShortTimeController::End() {
    ClearDataEvent();
    SetMyState(MyState::None);
    QueryEventCommand("EVENT_SHORT_TIME").SendCommand([this](int code, const QueryEventResponse& answer) {
        OnNextEvent(code, answer);
    });
}

}  // namespace Orvale
