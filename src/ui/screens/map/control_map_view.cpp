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

constexpr int kGuardedFrames = 5, kGuardedFramesAfterLoad = 10, kFramesBeforeAutoClick = 30;
constexpr float kBlockedOnEnable = 0.37f;  // seconds
constexpr int kFirstDefaultGun = 25, kSecondDefaultGun = 7;
engine::Ref<ControlMapView> controlMapView;

int ThisFrame() { return static_cast<int>(engine::Time::Frame()); }

}  // namespace

const engine::Ref<ControlMapView>& ControlMapView::instance() { return controlMapView; }

// ---- Its life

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
    system.listCurPosMission.clear();
    for (const auto& [offer, mission] : system.userData->DicMission())
        system.listCurPosMission.push_back(offer);
    system.DicMissionChange.Add(this, &ControlMapView::OnMissionsChange);
    Refresh();
    dragCtrl->OnDragAction.Add(this, &ControlMapView::OnMapDrag);
    dragCtrl->OnScaleAction.Add(this, &ControlMapView::OnMapScale);
}

// A map that is hidden, as during a battle, stays hidden.
void ControlMapView::OnMissionsChange() {
    Refresh();
    if (Object().IsActive()) Show();
}

void ControlMapView::LoadPromoPackageBinary() {
    const int offer = DSystem::instance()->userData->curPromo();
    const ConfigRecommend* offers =
        offer >= 0 ? ConfigManager::instance()->configRecommend_Starter() : nullptr;
    if (offers && !offers->records.empty()) promosCof = offers->GetConfigById(offer);
}

// A slot with a gun that the player does not own gets a default gun which the other slot does not hold.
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
    if (!DSystem::instance()->isFirstTimeWorldMap) timeTargetMission = engine::Time::UnscaledNow() + 0.1f;
    BoosterManager::OnBackOnMap();
    WeaponShopView::StopLeading();
    AppsflyerEventTracking::EndSubActions();
    BoxGachaManager::CheckUpgradeLevelOldUser();
    StartRoutine(Enter());
}

void ControlMapView::OnDisable() {
    doneShowPopUp = false;
    OfferPopups::EndVisit();
    QZ2TutorialController::SetTrigger(TutorialTriggerType::WorldMap, -1, false);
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
    std::erase_if(system.listBtnBack, [](const auto& button) { return !button || !button->IsActive(); });
    if (isAfterLoading) {
        DUtil::CheckFirstSession();
        auto& data = *system.userData;
        if (system.GetHighestMissionID() > 1 || data.hasCountedBattlePlayed) ++data.battlePlayedCount;
        data.hasCountedBattlePlayed = true;
    }
    system.SetSubMapState(SubMapState::MAP_STATE_NONE);
    if (cover) cover->SetActive(false);
    if (system.isFirstTimeWorldMap) OnFirstVisit();
    PassSystem::instance()->CheckRaidSeason();
    CallDailyBonusOpenDialog();
    if (std::exchange(system.ShowWorldMap, false)) Refresh();
    ConfigManager::instance()->configSkinForSale()->InitStatusAll();
}

void ControlMapView::OnFirstVisit() {
    DSystem& system = *DSystem::instance();
    system.CheckNewDayLocal();
    if (ServerConfigManager::instance()->IsEnableMailBox)
        GameDirector::Events().HandleEvent(TopHubActionEvent(TopHubAction::BeginVisibleOnWorldMap));
    system.isReadyToHandleChallengeMode = true;
    TestLevelDesignUGUI::ShowButtonAuto();
    system.lastplayinglocaltime = ServerConfigManager::instance()->Now().Ticks();
    system.CallDoneToLoadGameData();
    system.isFirstTimeWorldMap = false;
    CheckLoadingFailed();
}

void ControlMapView::CheatMission(int mission) {
    if (mission < 2) return engine::log::Error("Invalid mission");
    auto& data = *DSystem::instance()->userData;
    data.HighestMissionWonId() = mission;
    data.BattleCompletedVal().Init({1, mission});
    data.DicMission().clear();
    data.BackupList().clear();
    Refresh();
    DSystem::instance()->SaveGameLocal();
}

// ---- The bot

void ControlMapView::OnAutoChange(bool isOn) {
    if (isOn) AutoStart();
}

void ControlMapView::AutoStart() {
    if (!Object().IsActive() || !PlayerAutoPlay::IsInCharge()) return;
    wait.Stop();
    wait = StartRoutine(ClickFirstMission());
}

engine::Routine<> ControlMapView::ClickFirstMission() {
    for (int frame = 0; frame < kFramesBeforeAutoClick || !TakesClicks(); ++frame)
        co_await engine::NextFrame();
    const auto mission = std::ranges::find(listGoIconMission, MissionType::Normal,
                                           [](const Point& icon) { return icon->missiontype; });
    if (mission != listGoIconMission.end()) Point(*mission)->OnClick();
}

// ---- The click guard

bool ControlMapView::TakesClicks() { return *countFrameClick < ThisFrame(); }
void ControlMapView::UpdateCountFrameClick() { countFrameClick = ThisFrame() + kGuardedFrames; }
void ControlMapView::FixCountFrameClick() { countFrameClick = ThisFrame() - 1; }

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
    if (const auto unloader = Object().GetBelow<BoTextureDu>()) unloader->boTexture1();
}

// ---- Orders

void ControlMapView::Dispatch(const ControlMapEvent& event) {
    using enum ControlMapAction;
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

    switch (event.ActionType) {
        case LevelChange:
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
        case ShowBattleNotification:
            return GuiManager::instance()->Object().GetOrAdd<StartBattleNotification>()->ShowMe();
        default:
            return;
    }
}

}  // namespace Orvale
