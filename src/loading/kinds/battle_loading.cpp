#include "loading/kinds/battle_loading.h"

#include "battle/camera_slow_motion.h"
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/gameplay.h"
#include "battle/level/fast_collider_wall_group.h"
#include "battle/level/hole_manager.h"
#include "battle/level/route_managers.h"
#include "battle/weather/weather_manager.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/event_manager.h"
#include "core/fps_manager.h"
#include "core/is_one_of.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/performance/optimize_controller.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/gun_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "loading/device_info.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "services/account/google_achievement_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/firebase_crashlytics.h"
#include "services/analytics/tracking_manager.h"
#include "services/analytics/tracking_records.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/result/ui_result_control.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

namespace {

constexpr float kSettleSeconds[] = {2, 0.25f, 0};     // by the device's performance, LOW first
constexpr int kTutorialStepsAtStart[] = {5, 15, 19};  // for analytics, by the number of battles won

// Steps at which the load waits, or after which it leaps. The bar shows them as percents.
constexpr int kFetchScene = 4, kLoadScene = 5, kLoadSceneEnd = 48, kLoadEnemies = 61, kSetUpEnd = 69,
              kSettle = 97, kEnterBattle = 98;

int BattlesWon() { return DSystem::instance()->userData->BattleCompletedVal().Max(); }

void LeaveBattleCrumb(std::string_view progress) {
    const DSystem& system = *DSystem::instance();
    FirebaseCrashlytics::Log(engine::Format("load battle {0} type {1} {2}", system.curBattleIDSelect,
                                            engine::ToText(system.missiontype()), progress));
}

void InitZombieModels() {
    for (const ZombieRecord* enemy : ConfigManager::instance()->configZombie()->records)
        if (const ZombieModel kind{enemy->zombieType}; Gameplay::instance()->MaxZombieSpawnInBattle(kind) > 0)
            ZombieModelData::instance()->InitZombieModel(kind);
}

void CollectKindsOf(const BattleConfig& battle) {
    const ConfigMission& missions =
        *ConfigManager::instance()->GetConfigMission(battle.SpawnV2, battle.missionID);
    DSystem::instance()->GetAllZbTypeInBattle(battle, missions.GetConfigByMission(battle.missionID), true);
}

void LoadZombieTemplates() {
    DSystem& system = *DSystem::instance();
    if (IsOneOf(system.missiontype(), {MissionType::Normal, MissionType::EventShortTime}))
        BattleLoading::CollectZombieTypes(system.curBattleIDSelect);
    if (system.missiontype() == MissionType::Extreme) CollectKindsOf(*system.GetCurBattleSelect());
    ZombiePoolManager::Instance()->LoadZombiePrefabs(system.AllZbTypeInBattle, true);
}

void EnterActionPhase() {
    DSystem& system = *DSystem::instance();
    TimeScaleManager::SetTimeScale(system.battleTimeScale);
    system.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
    if (BattlesWon() == 0) AppsflyerEventTracking::TrackEventFinishMainTutorial(4);
    FastPlay::SetCheatDamage(1);
    if (system.missiontype() == MissionType::Normal || system.missiontype() == MissionType::EventShortTime)
        ++*DSystem::countStartMainBattleCurSession;
}

void ReportBattleStart() {
    const DSystem& system = *DSystem::instance();
    const MissionType type = system.missiontype();
    if (type == MissionType::Normal) {
        auto& data = *system.userData;
        const bool isRetry =
            std::exchange(data.lastPlayedMissionId, system.curBattleIDSelect) == system.curBattleIDSelect;
        data.retryTime = isRetry ? data.retryTime + 1 : 0;
    }
    if (type == MissionType::Normal || type == MissionType::EventShortTime || type == MissionType::Extreme) {
        AppsflyerEventTracking::TrackEventMissionStart(BattleReport::Collect());
    } else if (type == MissionType::RaidBoss_QZ2) {
        AppsflyerEventTracking::TrackEventBossStart(BattleReport::Collect());
        RaidBossManager_QZ2::IncreaseRaidPassEXP();
    }
}

}  // namespace

BattleLoading::BattleLoading(LoadingManager& manager, std::string scenename, std::string scenenamedisplay,
                             std::string cdnbundle)
    : Loading(manager),
      scenename(std::move(scenename)),
      scenenameStr(std::move(scenenamedisplay)),
      cdnbundle(std::move(cdnbundle)) {
    LoadingManager::OnLoadedBattle().Add(&BattleLoading::OnLoadedBattle);
    if (OptimizeController::GetCurPerformance() == PerformanceType::LOW)
        DSystem::instance()->CheckUnloadCDNSceneInRam(this->cdnbundle);
    if (!this->cdnbundle.empty()) DSystem::instance()->LoadOrDownloadSceneFromMission(this->cdnbundle);
}

void BattleLoading::CollectZombieTypes(int battleInfoID) {
    const BattleConfig* battle = DSystem::instance()->GetMainMissionBattleConfigById(battleInfoID);
    if (!battle) throw engine::Error("there is no battle " + std::to_string(battleInfoID));
    CollectKindsOf(*battle);
}

int BattleLoading::StepAfter(int step) {
    if (step == kFetchScene) return DSystem::instance()->LoadSceneCoroutine.IsRunning() ? step : kLoadScene;
    if (step >= kLoadScene && step <= kLoadSceneEnd)
        return IsSceneIn() ? kLoadSceneEnd + 1 : std::min(step + 1, kLoadSceneEnd);
    if (step == kLoadEnemies) return step;  // the pool ends it when it has the enemies' templates
    if (step == kSetUpEnd) return kSettle;
    if (step == kEnterBattle)
        return engine::Time::UnscaledNow() >= settledAt && AreGunsThere() ? kTouchStep : step;
    return step + 1;
}

// The crash report names a step of the battle's load only when its work is done.
void BattleLoading::Update(int step) {
    RunStep(step);
    Loading::Update(step);
}

void BattleLoading::RunStep(int step) {
    DSystem& system = *DSystem::instance();
    switch (step) {
        case 1:
            return Announce();
        case 3:
            system.RequestDownloadEquipedGun();
            return GuiManager::instance()->Preload(GuiManager::instance()->uiResultControl);
        case kLoadScene:
            if (!cdnbundle.empty() && !DownloadManager::Instance()->GetBundle(cdnbundle + ".qzobj"))
                return manager.FailLoading("the bundle " + cdnbundle + " has not been loaded");
            if (!engine::Scenes::Exists(scenename))
                return manager.FailLoading("there is no scene for " + scenenameStr);
            return manager.LoadSceneAsyns();
        case 51:
            system.ActiveObjectNeeded();
            ZombieEffect::instance()->ResetAll();
            return Gameplay::instance()->InitBattleData();
        case 52:
            return Gameplay::instance()->InitZombieWaves();
        case 53:
            return ZombiePoolManager::Instance()->ClearZombieBoss();
        case 55:
            return InitZombieModels();
        case kLoadEnemies:
            return LoadZombieTemplates();
        case 62:
            system.LoadCdnAnim();
            return Gameplay::instance()->StartInitBattle();
        case 63:
            WeatherManager::instance()->Init();
            return PlayerMoveRouteManager::instance()->Init();
        case 65:
            return FastColliderWallGroup::instance()->InitMe();
        case 66:
            return HoleManager::instance()->Init();
        case 67:
            CrawlRouteManager::instance()->Init();
            return FlyRouteManager::instance()->Init();
        case kSettle:
            return Settle();
        case kEnterBattle:
            return EnterActionPhase();
        case 100:
            return Finish();
    }
}

void BattleLoading::Announce() {
    DSystem& system = *DSystem::instance();
    Gameplay::InstantiateNewGamePlay() = true;
    LeaveBattleCrumb("1%");
    system.isGameStarted = system.isGameEnded = false;
    if (const BattleConfig* battle = system.GetConfigByID(system.curBattleIDSelect)) {
        CheatManager::Instance()->SetPowerInBattle(GunSystem::instance()->GetFirePowerUI(),
                                                   RequiredPower(*battle, system.missiontype()));
    } else {
        CheatManager::Instance()->SetPowerInBattle(-1, -1);
        CheatManager::Instance()->ClearPower();
    }
    if (BattlesWon() == 0) {
        AppsflyerEventTracking::TrackEventFinishMainTutorial(1, *QZ2TutorialController::TimeStartGame);
        AppsflyerEventTracking::TrackEventFinishMainTutorial(2, *QZ2TutorialController::TimeStartLoading);
        AppsflyerEventTracking::TrackEventFinishMainTutorial(3);
    }
    if (CardSystemController::Instance()) CardSystemController::Instance()->PoolObjectInBattle();
}

// Slow devices get a moment to breathe before the first frame of the battle.
void BattleLoading::Settle() {
    settledAt = engine::Time::UnscaledNow() +
                kSettleSeconds[static_cast<int>(OptimizeController::GetCurPerformance())];
    if (reuseResources) return;
    if (DeviceInfo::isLowDeviceAndroid())
        if (const auto light = engine::FindObject("Directional light")) light->SetActive(false);
    engine::Tween::KillAll();
}

bool BattleLoading::AreGunsThere() {
    const auto& downloads = DownloadManager::Instance();
    for (const std::string& gun : DSystem::instance()->EquippedGunBundles()) {
        const std::string file = gun + ".qzobj";
        if (!downloads->IsBundleCached(file) && !downloads->IsDownloadBundle(file))
            manager.FailLoading("the bundle " + gun + " has not been loaded");
    }
    return DSystem::instance()->IsEquippedGunCache();
}

void BattleLoading::Finish() {
    DSystem& system = *DSystem::instance();
    Gameplay::InstantiateNewGamePlay() = false;
    system.player->PlayEffectShieldUp(nullptr);
    if (OptimizeController::Instance()) OptimizeController::Instance()->OnBattleLoaded();
    if (BattlesWon() < std::ssize(kTutorialStepsAtStart))
        AppsflyerEventTracking::TrackEventFinishMainTutorial(kTutorialStepsAtStart[BattlesWon()]);
    if (BattlesWon() == 2) system.SaveGameLocal();
    BattleTracking::ResetParams();
    if (CameraSlowMotion::instance()) CameraSlowMotion::instance()->Reset();
    CheatManager::Instance()->SetIsImmortal(CheatManager::Instance()->IsImmortal());
    CheatManager::Instance()->CheckForceTimeScale();
    system.autoPlay().Reset();
    FPSManager::Instance()->StartCalculateFPS(1);
    if (scenename == "Jungle1") GoogleAchievementManager::Unlock(AchievementName::NewTerritory);
    GoogleAchievementManager::AddPoints(AchievementName::Explorer, scenename);
    LeaveBattleCrumb("100%");
}

void BattleLoading::Abandon() { Gameplay::InstantiateNewGamePlay() = false; }

void BattleLoading::OnLoadedBattle() {
    DSystem& system = *DSystem::instance();
    system.ResumeGame();
    system.isGameStarted = true;
    system.isGameEnded = false;
    system.totalZombie_HPLost = 0;
    MainUIEvent::Current()->VisibleAll(false);
    system.checkShowCutScene = true;
    CutSceneManager::instance()->StartCutScene();
    if (system.missiontype() != MissionType::RaidBoss) system.player->gun->CheckShowBrokenThor();
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::Start});
    ReportBattleStart();
}

}  // namespace Orvale
