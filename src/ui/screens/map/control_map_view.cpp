#include "ui/screens/map/control_map_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_recommend.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/harness/test_level_design_ugui.h"
#include "effects/scenery/bo_texture_du.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/play_days.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/event_on_map.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/offer_popups.h"
#include "terms/gun_id.h"
#include "ui/actions/map_actions.h"
#include "ui/game_director.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/map/control_map_drag_ctrl.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/map/quest_suggestion.h"

namespace Orvale {

DESCRIBE(ControlMapView, obListPos, docks, root, map, island, dragCtrl, uScanner, goUnderconstruction, cover,
         firstPurchaseBtn, Enviroments_Flame, Enviroments_Snow, Enviroments_Cloud, _tutorialHand,
         unlock2MissionAt, unlock3MissionAt, mapScaleOffset, CheatMission, LoadingSceneStart, LoadingSceneEnd)

namespace {

// For how many frames the map ignores clicks after another screen has been closed, and after a load.
constexpr int kGuardedFrames = 5, kGuardedFramesAfterLoad = 10;
constexpr int kFramesBeforeAutoClick = 30;  // how long the bot waits before it clicks on a mission
constexpr float kBlockedOnEnable = 0.37f;   // seconds without any input, while the map appears
constexpr float kHandDelay = 0.1f;          // seconds until the tutorial hand may appear
constexpr int kFirstDefaultGun = static_cast<int>(GUNID::Blaster),
              kSecondDefaultGun = static_cast<int>(GUNID::XM1014);
engine::Ref<ControlMapView> controlMapView;

int ThisFrame() { return static_cast<int>(engine::Time::Frame()); }

}  // namespace

const engine::Ref<ControlMapView>& ControlMapView::instance() { return controlMapView; }

// ---- From the map's creation to its end

void ControlMapView::OnCreate() {
    View::OnCreate();
    controlMapView = this;
    if (uScanner) uScanner->SetActive(false);
    GameDirector::Events().AddEventHandler<&ControlMapView::Dispatch>(this);
    waitForPopupLoadData = false;
    Init();
    CheckUpdateGameCoroutine = DSystem::instance()->StartRoutine(CheckUpdateGame());
    RepairEquipment();
    CheatManager::instance()->AutoChanged.Add(this, &ControlMapView::OnAutoChange);
    TestLevelDesignUGUI::StartAutoTestCommand->Add(this, &ControlMapView::AutoStart);
    EventOnMap::PutIconsOnMap();
}

void ControlMapView::Init() {
    DSystem& system = *DSystem::instance();
    LoadPromoPackageBinary();
    // In spite of its name, the list gets the numbers of the offered missions (0, 1 and 2), and no positions.
    system.listCurPosMission.clear();
    for (const auto& [offer, mission] : system.userData->DicMission())
        system.listCurPosMission.push_back(offer);
    system.DicMissionChange.Add(this, &ControlMapView::OnMissionsChange);
    Refresh();
    dragCtrl->OnDragAction.Add(this, &ControlMapView::OnMapDrag);
    dragCtrl->OnScaleAction.Add(this, &ControlMapView::OnMapScale);
}

// During a battle the map is hidden, and must not appear because of new missions.
void ControlMapView::OnMissionsChange() {
    Refresh();
    if (Object().IsActive()) Show();
}

// In spite of its name, this loads no binary data. It looks up the offer for new players, which nothing reads
// any more.
void ControlMapView::LoadPromoPackageBinary() {
    const int promo = DSystem::instance()->userData->curPromo();
    const ConfigRecommend* promos =
        promo >= 0 ? ConfigManager::instance()->configRecommend_Starter() : nullptr;
    if (promos && !promos->records.empty()) promosCof = promos->GetConfigById(promo);
}

// A save can name a gun that the player doesn't own. Then this slot gets one of two default guns: the one
// that is not in the other slot.
void ControlMapView::RepairEquipment() {
    auto& data = *DSystem::instance()->userData;
    int* const first = data.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1);
    int* const second = data.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui2);
    const auto repair = [&](int* gun, const int* other) {
        if (gun && !data.Inventory().contains(*gun))
            *gun = other && *other == kFirstDefaultGun ? kSecondDefaultGun : kFirstDefaultGun;
    };
    repair(first, second);
    repair(second, first);
}

void ControlMapView::OnEnable() {
    if (const auto& blocker = GuiManager::instance()->BlockRaycast) blocker->Block(kBlockedOnEnable);
    if (!DSystem::instance()->isFirstTimeWorldMap)
        timeTargetMission = engine::Time::UnscaledNow() + kHandDelay;
    BoosterManager::OnBackOnMap();                // ends the boosters of the last battle
    WeaponShopView::StopLeading();                // the hand in the gun shop has no goal any more
    AppsflyerEventTracking::EndSubActions();      // tells analytics that the player is back on the map
    BoxGachaManager::CheckUpgradeLevelOldUser();  // old players start with a higher level of card boxes
    StartRoutine(Enter());
}

void ControlMapView::OnDisable() {
    doneShowPopUp = false;
    OfferPopups::EndVisit();
    // Steps of the main tutorial wait until the map is open. This trigger needs no id.
    QZ2TutorialController::SetTrigger(TutorialTriggerType::WorldMap, /*customId=*/-1, /*isOn=*/false);
    if (_tutorialHand) _tutorialHand->SetActive(false);
}

void ControlMapView::OnDestroy() {
    EventOnMap::TakeIconsOffMap();
    GameDirector::Events().RemoveEventHandler<&ControlMapView::Dispatch>(this);
}

void ControlMapView::PreRender() {
    View::PreRender();
    SetupScan();
}

void ControlMapView::Show() {
    View::Show();
    DSystem& system = *DSystem::instance();
    // The back key presses the newest button of this list. Buttons of screens that are closed must not stay
    // in it.
    std::erase_if(system.listBtnBack, [](const auto& button) { return !button || !button->IsActive(); });
    if (isAfterLoading) {
        DUtil::CheckFirstSession();
        auto& data = *system.userData;
        // The first visit of a new player is not counted: he has not played a battle yet.
        if (system.GetHighestMissionID() > 1 || data.hasCountedBattlePlayed) ++data.battlePlayedCount;
        data.hasCountedBattlePlayed = true;
    }
    system.SetSubMapState(SubMapState::MAP_STATE_NONE);  // no other screen is open above the map
    if (cover) cover->SetActive(false);
    if (system.isFirstTimeWorldMap) OnFirstVisit();
    PassSystem::instance()->CheckRaidSeason();  // begins the next season of the raid pass, if it is due
    CallDailyBonusOpenDialog();
    // ShowWorldMap is true if the player has just come to the map from another scene.
    if (std::exchange(system.ShowWorldMap, false)) Refresh();
    ConfigManager::instance()->configSkinForSale()->InitStatusAll();  // which skins can be bought now
}

// The player sees the map for the first time since the game was started.
void ControlMapView::OnFirstVisit() {
    DSystem& system = *DSystem::instance();
    system.CheckNewDayLocal();
    // At present the top bar ignores this event.
    if (ServerConfigManager::instance()->IsEnableMailBox)
        GameDirector::Events().HandleEvent(TopHubActionEvent(TopHubAction::BeginVisibleOnWorldMap));
    system.isReadyToHandleChallengeMode = true;  // nothing reads this any more
    TestLevelDesignUGUI::ShowButtonAuto();       // a button for developers
    system.lastplayinglocaltime = ServerConfigManager::instance()->Now().Ticks();
    system.CallDoneToLoadGameData();  // at present nothing listens to this event
    system.isFirstTimeWorldMap = false;
    CheckLoadingFailed();  // tells analytics about a load that failed in the last run
}

void ControlMapView::CheatMission(int mission) {
    constexpr int kLeastMission = 2;
    if (mission < kLeastMission) return engine::log::Error("Invalid mission");
    auto& data = *DSystem::instance()->userData;
    data.HighestMissionWonId() = mission;
    constexpr int kFirstMission = 1;
    data.BattleCompletedVal().Init({kFirstMission, mission});  // a range: won from the first to this one
    data.DicMission().clear();
    data.BackupList().clear();  // missions that wait until there is room for them on the map
    Refresh();
    DSystem::instance()->SaveGameLocal();
}

// ---- The bot plays the game for developers. On the map it starts the first mission.

void ControlMapView::OnAutoChange(bool isOn) {
    if (isOn) AutoStart();
}

void ControlMapView::AutoStart() {
    if (!Object().IsActive() || !PlayerAutoPlay::IsInCharge()) return;
    wait.Stop();
    wait = StartRoutine(ClickFirstMission());
}

// Waits for 30 frames, and longer if the map ignores clicks then.
engine::Routine<> ControlMapView::ClickFirstMission() {
    for (int frame = 0; frame < kFramesBeforeAutoClick || !TakesClicks(); ++frame)
        co_await engine::NextFrame();
    const auto mission = std::ranges::find(listGoIconMission, MissionType::Normal,
                                           [](const Point& icon) { return icon->missiontype; });
    // The click can change the list, so this holds a reference of its own to the icon.
    if (mission != listGoIconMission.end()) Point(*mission)->OnClick();
}

// ---- Ignoring clicks

bool ControlMapView::TakesClicks() { return *countFrameClick < ThisFrame(); }
void ControlMapView::UpdateCountFrameClick() { countFrameClick = ThisFrame() + kGuardedFrames; }
void ControlMapView::FixCountFrameClick() { countFrameClick = ThisFrame() - 1; }

// ---- For templates. At present nothing calls these two functions.

void ControlMapView::LoadingSceneStart() {
    if (DSystem::instance()->curSceneID == SceneID::Map) return;
    DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void ControlMapView::LoadingSceneEnd() {
    countFrameClick = ThisFrame() + kGuardedFramesAfterLoad;
    DSystem::instance()->listBtnBack.clear();
    if (DSystem::instance()->curSceneID != SceneID::Map) return;
    Refresh();
    Show();
    // boTexture1 releases large pictures of the map a second later.
    if (const auto unloader = Object().GetBelow<BoTextureDu>()) unloader->boTexture1();
}

// ---- Events from ControlMapHelper

void ControlMapView::Dispatch(const ControlMapEvent& event) {
    using enum ControlMapAction;
    // Most events only set one of these variables to their parameter "value".
    const std::pair<ControlMapAction, bool*> switches[] = {
        {WaitForPopupLoadData, &*waitForPopupLoadData},
        {IsOpenningRateAppDialog, &*isOpenningRateAppDialog},
        {IsOpenningDailyPack, &*isOpenningDailyPack},
        {IsOpenningPromoPack, &isOpenningPromoPack},
        {IsOpenningRecommendPack, &isOpenningRecommendPack},
        {IsOpenningSpecialOffers, &isOpenningSpecialOffers},
        {Waitingbackfromquest, &*waitingbackfromquest},
        {IsOpenningEventPopup, &*isOpenningEventPopup},
        {IsOpenningEventRewards, &*isOpenningEventRewards}};
    for (const auto& [action, value] : switches)
        if (action == event.ActionType) *value = Query::GetBool("value", event.QueryStr);

    // `this->` is needed for functions such as OpenShop, because the enumeration has values of the same
    // names.
    switch (event.ActionType) {
        case LevelChange:  // the player's level has changed
            return Refresh();
        case ShowRecommend:
            if (DSystem::useNoticePanelForQuest && showQuestSuggestion)
                DSystem::instance()->StartRoutine(showQuestSuggestion());
            return;
        case LoadPromoPackageBinary:
            return this->LoadPromoPackageBinary();
        case HideFirstPurchasePackBtn:
            if (firstPurchaseBtn) firstPurchaseBtn->SetActive(false);
            return;
        case CancelPopupSpecialOfferRunning:
            engine::log::Info(engine::Format("Call cancel popup special offer {0}",
                                             DSystem::instance()->specialOfferCurrentId));
            isReqCancelSpecialOfferBacgroundRunning = true;
            return;
        case SetupAfterLoading:
            isAfterLoading = true;
            return;
        case SetMapActive:
            return Object().SetActive(Query::GetBool("value", event.QueryStr));
        case OpenShop:
            return this->OpenShop();
        case Shop:
            return this->Shop();
        case Payment:
            return this->Payment();
        case ShowQuest2:
            return this->ShowQuest2();
        case Battle:
            return this->Battle(Query::GetInt("idMark", event.QueryStr));
        case ShowBattleNotification:  // starts to load the chosen battle
            return GuiManager::instance()->Object().GetOrAdd<StartBattleNotification>()->ShowMe();
        default:  // the events of features that the game no longer has
            return;
    }
}

}  // namespace Orvale
