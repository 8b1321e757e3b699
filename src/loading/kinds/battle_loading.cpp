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

// How long the load waits at the end, by the device's PerformanceType. The first value is for LOW.
constexpr float kSettleSeconds[] = {2, 0.25f, 0};

// Analytics follow new players through numbered steps. TrackEventFinishMainTutorial has the names of the
// steps.
constexpr int kFirstLoadBegun = 1, kFirstLoadEnded = 2, kMission1LoadBegun = 3, kMission1LoadEnded = 4;
constexpr int kTutorialStepsAtStart[] = {5, 15, 19};  // the starts of missions 1, 2 and 3

// The steps of the load at which it waits, or after which it skips some numbers.
constexpr int kFetchScene = 4, kLoadScene = 5, kLoadSceneEnd = 48, kLoadEnemies = 61, kSetUpEnd = 69,
              kSettle = 97, kEnterBattle = 98;

int BattlesWon() { return DSystem::instance()->userData->BattleCompletedVal().Max(); }  // main missions

// Adds a line to the log that crash reports contain.
void LeaveBattleCrumb(std::string_view progress) {
    const DSystem& system = *DSystem::instance();
    FirebaseCrashlytics::Log(engine::Format("load battle {0} type {1} {2}", system.curBattleIDSelect,
                                            engine::ToText(system.missiontype()), progress));
}

// Looks which levels of detail the models of this battle's enemies have.
void InitZombieModels() {
    for (const ZombieRecord* enemy : ConfigManager::instance()->configZombie()->records)
        if (const ZombieModel kind{enemy->zombieType}; Gameplay::instance()->MaxZombieSpawnInBattle(kind) > 0)
            ZombieModelData::instance()->InitZombieModel(kind);
}

void CollectKindsOf(const BattleConfig& battle) {
    // There are several tables of missions. `SpawnV2` says which of them has this one.
    const ConfigMission& missions =
        *ConfigManager::instance()->GetConfigMission(battle.SpawnV2, battle.missionID);
    DSystem::instance()->GetAllZbTypeInBattle(battle, missions.GetConfigByMission(battle.missionID),
                                              /*first=*/true);  // with false, nothing would be noted
}

// Notes the kinds of enemies in main missions, in the Outbreak (EventShortTime) and on the floors of the Dark
// Tower (Extreme), and loads their templates. For all other battles, the screen from which the battle starts
// has noted the kinds.
void LoadZombieTemplates() {
    DSystem& system = *DSystem::instance();
    if (IsOneOf(system.missiontype(), {MissionType::Normal, MissionType::EventShortTime}))
        BattleLoading::CollectZombieTypes(system.curBattleIDSelect);
    if (system.missiontype() == MissionType::Extreme) CollectKindsOf(*system.GetCurBattleSelect());
    constexpr bool kOnlyThoseWhoCome = true;
    ZombiePoolManager::Instance()->LoadZombiePrefabs(system.AllZbTypeInBattle, kOnlyThoseWhoCome);
}

// Runs once, at step 98. The battle itself doesn't start before OnLoadedBattle.
void EnterActionPhase() {
    DSystem& system = *DSystem::instance();
    TimeScaleManager::SetTimeScale(system.battleTimeScale);
    system.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
    if (BattlesWon() == 0) AppsflyerEventTracking::TrackEventFinishMainTutorial(kMission1LoadEnded);
    constexpr int kNormalDamage = 1;  // ends a cheat of the developers' console
    FastPlay::SetCheatDamage(kNormalDamage);
    if (system.missiontype() == MissionType::Normal || system.missiontype() == MissionType::EventShortTime)
        ++*DSystem::countStartMainBattleCurSession;  // counted since the game's start
}

void ReportBattleStart() {
    const DSystem& system = *DSystem::instance();
    const MissionType type = system.missiontype();
    if (type == MissionType::Normal) {
        auto& data = *system.userData;
        const bool isRetry = data.lastPlayedMissionId == system.curBattleIDSelect;
        data.lastPlayedMissionId = system.curBattleIDSelect;
        data.retryTime = isRetry ? data.retryTime + 1 : 0;  // how often the player has retried it
    }
    if (type == MissionType::Normal || type == MissionType::EventShortTime || type == MissionType::Extreme) {
        AppsflyerEventTracking::TrackEventMissionStart(BattleReport::Collect());
    } else if (type == MissionType::RaidBoss_QZ2) {
        AppsflyerEventTracking::TrackEventBossStart(BattleReport::Collect());
        RaidBossManager_QZ2::IncreaseRaidPassEXP();  // for taking part, whatever the result
    }
}

}  // namespace

BattleLoading::BattleLoading(LoadingManager& manager, std::string scenename, std::string scenenamedisplay,
                             std::string cdnbundle)
    : Loading(manager),
      scenename(std::move(scenename)),
      scenenameStr(std::move(scenenamedisplay)),
      cdnbundle(std::move(cdnbundle)) {
    // LoadingManager removes this handler after the load, so each load has to add it.
    LoadingManager::OnLoadedBattle().Add(&BattleLoading::OnLoadedBattle);
    // Weak devices free all other downloaded scenes.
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
    // While the scene loads, the number rises with each frame, so that the progress bar moves.
    if (step >= kLoadScene && step <= kLoadSceneEnd)
        return IsSceneIn() ? kLoadSceneEnd + 1 : std::min(step + 1, kLoadSceneEnd);
    // ZombiePoolManager calls ForceIncreaseStep when it has loaded the templates of all enemies.
    if (step == kLoadEnemies) return step;
    if (step == kSetUpEnd) return kSettle;
    if (step == kEnterBattle)
        return engine::Time::UnscaledNow() >= settledAt && AreGunsThere() ? kTouchStep : step;
    return step + 1;
}

// Unlike the other loads, this one calls the base class after the work of the step. So if a step crashes, the
// crash report names the step before.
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
            // The result screen then opens without a delay.
            return GuiManager::instance()->Preload(GuiManager::instance()->uiResultControl);
        case kLoadScene:
            if (!cdnbundle.empty() && !DownloadManager::Instance()->GetBundle(cdnbundle + ".qzobj"))
                return manager.FailLoading("the bundle " + cdnbundle + " has not been loaded");
            if (!engine::Scenes::Exists(scenename))
                return manager.FailLoading("there is no scene for " + scenenameStr);
            return manager.LoadSceneAsyns();
        case 51:
            system.ActiveObjectNeeded();  // switches on the battle director and the routes in the scene
            ZombieEffect::instance()->ResetAll();  // effects of the last battle
            return Gameplay::instance()->InitBattleData();
        case 52:
            return Gameplay::instance()->InitZombieWaves();
        case 53:
            // In spite of its name, this only frees the templates of bosses who don't come in this battle.
            return ZombiePoolManager::Instance()->ClearZombieBoss();
        case 55:
            return InitZombieModels();
        case kLoadEnemies:
            return LoadZombieTemplates();
        case 62:
            system.LoadCdnAnim();  // does nothing: no enemy needs additional animations
            // Goes on where InitBattleData has stopped: prepares the HUD's bars, the portals and the props.
            return Gameplay::instance()->StartInitBattle();
        case 63:
            WeatherManager::instance()->Init();
            return PlayerMoveRouteManager::instance()->Init();
        case 65:
            return FastColliderWallGroup::instance()->InitMe();  // the shapes of walls, which stop shots
        case 66:
            return HoleManager::instance()->Init();  // holes through which enemies can come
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
    Gameplay::InstantiateNewGamePlay() = true;  // creates nothing: this flag marks a running load
    LeaveBattleCrumb("1%");
    system.isGameStarted = false;
    system.isGameEnded = false;
    // Developers can set the player's power in relation to the power that the battle suggests.
    if (const BattleConfig* battle = system.GetConfigByID(system.curBattleIDSelect)) {
        CheatManager::Instance()->SetPowerInBattle(GunSystem::instance()->GetFirePowerUI(),
                                                   RequiredPower(*battle, system.missiontype()));
    } else {
        constexpr double kUnknown = -1;
        CheatManager::Instance()->SetPowerInBattle(kUnknown, kUnknown);
        CheatManager::Instance()->ClearPower();  // switches off the cheat that needs the two powers
    }
    if (BattlesWon() == 0) {
        AppsflyerEventTracking::TrackEventFinishMainTutorial(kFirstLoadBegun,
                                                             *QZ2TutorialController::TimeStartGame);
        // Analytics get the time at which the first load began, although this step is its end.
        AppsflyerEventTracking::TrackEventFinishMainTutorial(kFirstLoadEnded,
                                                             *QZ2TutorialController::TimeStartLoading);
        AppsflyerEventTracking::TrackEventFinishMainTutorial(kMission1LoadBegun);
    }
    // Makes the effects that the player's cards may need in the battle.
    if (CardSystemController::Instance()) CardSystemController::Instance()->PoolObjectInBattle();
}

// Gives slow devices some time between the load and the first frame of the battle. The weakest devices also
// draw a newly loaded scene without its sunlight, which makes each frame quicker.
void BattleLoading::Settle() {
    settledAt = engine::Time::UnscaledNow() +
                kSettleSeconds[static_cast<int>(OptimizeController::GetCurPerformance())];
    if (reuseResources) return;
    if (DeviceInfo::isLowDeviceAndroid())
        if (const auto light = engine::FindObject("Directional light")) light->SetActive(false);
    engine::Tween::KillAll();  // so that no movement from before the load goes on during the battle
}

bool BattleLoading::AreGunsThere() {
    const auto& downloads = DownloadManager::Instance();
    for (const std::string& gun : DSystem::instance()->EquippedGunBundles()) {
        const std::string file = gun + ".qzobj";
        // The bundle is not on this device, and no request for it waits or runs any more.
        if (!downloads->IsBundleCached(file) && !downloads->IsDownloadBundle(file))
            manager.FailLoading("the bundle " + gun + " has not been loaded");
    }
    return DSystem::instance()->IsEquippedGunCache();
}

void BattleLoading::Finish() {
    DSystem& system = *DSystem::instance();
    Gameplay::InstantiateNewGamePlay() = false;
    system.player->PlayEffectShieldUp(/*attacker=*/nullptr);  // shows the shield that the player begins with
    if (OptimizeController::Instance()) OptimizeController::Instance()->OnBattleLoaded();
    if (BattlesWon() < std::ssize(kTutorialStepsAtStart))
        AppsflyerEventTracking::TrackEventFinishMainTutorial(kTutorialStepsAtStart[BattlesWon()]);
    // Saves a new player before his third mission. Until his second win, SaveGameLocal saves nothing.
    if (BattlesWon() == 2) system.SaveGameLocal();
    BattleTracking::ResetParams();
    if (CameraSlowMotion::instance()) CameraSlowMotion::instance()->Reset();
    // Each battle has a new player object, which doesn't know yet that the developers' cheat is on.
    CheatManager::Instance()->SetIsImmortal(CheatManager::Instance()->IsImmortal());
    CheatManager::Instance()->CheckForceTimeScale();
    system.autoPlay().Reset();
    constexpr int kSecondsUntilMeasuring = 1;
    FPSManager::Instance()->StartCalculateFPS(kSecondsUntilMeasuring);
    // This achievement is only for one scene.
    if (scenename == "Jungle1") GoogleAchievementManager::Unlock(AchievementName::NewTerritory);
    GoogleAchievementManager::AddPoints(AchievementName::Explorer, scenename);  // counts different scenes
    LeaveBattleCrumb("100%");
}

void BattleLoading::Abandon() { Gameplay::InstantiateNewGamePlay() = false; }

// LoadingManager::OnLoadedBattle() calls this when the load is over. The film at the start of the battle
// begins here. At its end the HUD shows, and the first wave comes.
void BattleLoading::OnLoadedBattle() {
    DSystem& system = *DSystem::instance();
    system.ResumeGame();
    system.isGameStarted = true;
    system.isGameEnded = false;
    system.totalZombie_HPLost = 0;              // the health of all enemies killed in this battle
    MainUIEvent::Current()->VisibleAll(false);  // hides the HUD
    system.checkShowCutScene = true;            // the battle is loaded, so pickups for the gun may appear
    CutSceneManager::instance()->StartCutScene();
    // If the player holds the lightning gun (Broken Thor), its rays now show. In the older raid
    // (MissionType::RaidBoss), RaidBossController::SetupPlayers shows them.
    if (system.missiontype() != MissionType::RaidBoss) system.player->gun->CheckShowBrokenThor();
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::Start});
    ReportBattleStart();
}

}  // namespace Orvale
