#include "battle/gameplay.h"

#include "battle/challenge_checker.h"
#include "battle/level/beacon_manager.h"
#include "battle/level/nav_mesh_link_manager.h"
#include "battle/level/target_object.h"
#include "battle/level/victim.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_player_moving.h"
#include "config/tables/battles/config_special_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/event_manager.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"
#include "engine/scene/spawn_pool.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "loading/bundle_util.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/quests/quest_manager.h"
#include "meta/tower/tower_info_view.h"
#include "player/player_controller.h"
#include "skills/frame/flame_mat_on_zombie_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(Gameplay, zombieSpawnPoints, zombieWayPoints, missingComponent, environmentFx, victims,
         targetObjects, Smoke3, currWaveBattle, numberWaveBattle, totalZombie, currentZombieDestroyed,
         currZombieActive, showwingame, Showlosegame, DoWin, CheatEndCurrentWave)

namespace {
constexpr int kFirstDailyMission = 1000, kDailyMissions = 9;
engine::PerRun<bool> isBattleLoading;

// Each walking enemy follows an explorer, an unseen agent that finds the way. The first explorer is made
// here, during the load, so that the first walker's entrance does not have to make it.
void WarmUpPools() {
    DSystem::meshPool().GiveBackAll();  // the models of walkers
    if (const auto& explorer = DSystem::instance()->explorerPrefab)
        DSystem::explorerPool().Spawn(explorer, {});
    DSystem::explorerPool().GiveBackAll();
}
}  // namespace

Gameplay::Gameplay() : _flameMatOnZombieManager(std::make_unique<FlameMatOnZombieManager>()) {}
Gameplay::~Gameplay() = default;

// Creates nothing: this is a flag, which BattleLoading sets while it loads a battle.
bool& Gameplay::InstantiateNewGamePlay() { return *isBattleLoading; }

void Gameplay::OnCreate() {
    InitRaidbossSpawnPoints();
    InitMissingComponent();
    DSystem::instance()->Init();
    windows = engine::FindAll<ObjWindow>();
}

void Gameplay::InitMissingComponent() {
    for (const std::string& path : missingComponent)
        if (const auto original = engine::Template::Named(path)) original->Clone();
}

// A central boss is the boss of a whole battle (BattleConfig::bossID). He belongs to no wave.
bool Gameplay::IsCentralBossMission() const { return DSystem::IsCentralBossMission(currBattle); }
bool Gameplay::IsWaveBasedBossMission() const {
    return DSystem::instance()->IsWaveBasedBossMission(currBattle);
}
float Gameplay::MaxDmgFromGrenade() const {
    return currBattle && currBattle->missionID > 99 ? 0.2f : 1.0f / 3;
}

// ---- Which battle it is

void Gameplay::InitBattleData() {
    DSystem& system = *DSystem::instance();
    system.questManager->ResetQuestBattle();
    system.endBattle = false;
    system.player->gun->inBattleChangeGunCounter = 0;
    system.listBosses.clear();
    constexpr int kCountBattleInit = 3;  // only saved files still use this number
    system.userData->countBattleInit = kCountBattleInit;
    listZombieBattle.clear();

    ChooseBattle();
    RollRewardLimits();
    ChooseSpecialRule();
    if (system.missiontype() == MissionType::Normal)
        playerMovingRecords =
            ConfigManager::instance()->configPlayerMoving()->GetConfigsById(currBattle->missionID);
    missionID = currBattle->missionID;  // 0 stands for a random daily mission
    if (missionID == 0) missionID = kFirstDailyMission + engine::Random::Range(0, kDailyMissions);
    ChooseSpawnScheme();
    // `gift` can name the portals of the battle. SetupBlockerConfig takes them out of this bundle at the end
    // of the battle load. The bundle is requested here already, because loading it takes time.
    if (currBattle->gift.find("teleport:") != std::string::npos)
        BundleUtil::RequestBundle(std::string(DDefine::CDN_BLOCKER_TELEPORT));

    DSystem::Events().HandleEvent(BattleInitEvent{});
    AttackingPlayerZombie.clear();
    if (const auto hud = MainUIEvent::Current()) hud->InitSpecialMission(currBattle);
    // "C" marks a battle in which the player defends beacons. Some names call the beacons pylons.
    system.SubMissionType = currBattle->type == "C" ? SubMissionType::Pylon : SubMissionType::None;
    if (system.SubMissionType == SubMissionType::Pylon) BeaconManager::instance()->Init(*currBattle);
}

void Gameplay::ChooseBattle() {
    const DSystem& system = *DSystem::instance();
    const MissionType type = system.missiontype();
    if (type == MissionType::FarmMode || type == MissionType::Extreme) {
        // The hijack has only one battle, whose number GetConfigByID ignores.
        const int battle = type == MissionType::Extreme ? TowerInfoView::CurTower() : 0;
        currBattle = system.GetConfigByID(battle, type);
        currMission = system.GetCurMissionSelect();
    } else {
        currMission = system.GetCurMissionSelect();
        currBattle = system.GetConfigByID(currMission.battleInfoID);
    }
    if (!currBattle) throw engine::Error(engine::Format("there is no battle {0}", currMission.battleInfoID));
}

// Some battles have an additional rule, whose name is in the column `type`.
void Gameplay::ChooseSpecialRule() {
    specialMissionType = SpecialMissionType::NONE;
    for (int rule = 1; rule < engine::Index(SpecialMissionType::COUNT); ++rule)
        if (engine::ToText(SpecialMissionType{rule}) == currBattle->type)
            specialMissionType = SpecialMissionType{rule};
    specialMissionRecord = ConfigManager::instance()->configSpecialMission()->GetConfigById(currBattle->type);
}

bool Gameplay::IsStoryBattle() {
    const MissionType type = DSystem::instance()->missiontype();
    return type == MissionType::Normal || type == MissionType::EventShortTime;
}
// MissionTypeChallangeMode has nothing to do with challenges: it is true for story battles and the tower.
bool Gameplay::IsNumberedBattle() { return DSystem::instance()->MissionTypeChallangeMode(); }
bool Gameplay::IsTimedBattle() {
    const MissionType type = DSystem::instance()->missiontype();
    return type == MissionType::RaidBoss_QZ2 || type == MissionType::FarmMode;
}
bool Gameplay::IsRaidBattle() {
    const MissionType type = DSystem::instance()->missiontype();
    return type == MissionType::RaidBoss || type == MissionType::RaidBoss_QZ2;
}

void Gameplay::ChooseSpawnScheme() {
    UseSpawnZombieVersion = 0;
    if (!IsNumberedBattle()) return;
    const bool isKnownVersion = currBattle->SpawnV2 == 1 || currBattle->SpawnV2 == 2;
    if (isKnownVersion) UseSpawnZombieVersion = currBattle->SpawnV2;
    // Over the default links, which belong to the scene, enemies jump and climb. InitSpawnPointV3 can replace
    // these links by those of the mission.
    if (UseSpawnZombieVersion == 2)
        InitSpawnPointV3();
    else if (const auto& links = NavMeshLinkManager::instance())
        links->ActiveNavMeshLinksDefault(true);
}

// ---- The start

void Gameplay::StartInitBattle() {
    DSystem& system = *DSystem::instance();
    system.SetIsWin(false);
    DSystem::battleState = DSystem::BattleState::START;
    timelogzombie = 0;
    countZb = 0;
    TestLevelDesignUGUI::OnBattleStart(currBattle->difficultInfo);  // only for designers who test the balance

    if (IsRaidBattle()) currBattle->bossID = system.raidbossInfo->bossId;  // instead of the table's boss
    if (system.missiontype() == MissionType::RaidBoss) RaidBossController::Instance().BeginBattle(missionID);
    if (system.missiontype() == MissionType::RaidBoss_QZ2) StartRoutine(IECountDown_RaidBoss_QZ2());
    if (system.missiontype() == MissionType::FarmMode) {
        FarmModeManager::Instance()->startCountDown = false;
        StartRoutine(IECountDown_FarmMode());
    }
    PrepareSlotsAndBars();

    constexpr int kFireBranch = 1;  // of the special abilities
    // A blast of the fire ability does as much damage as the player's stronger gun in MAX_GRENADE_DMG_BY_GUN
    // seconds.
    const UpgradeWeaponRecord* gun = IsStoryBattle() ? system.GetStrongerGunCMv2() : nullptr;
    if (gun) system.GetTotalSkillByBranch(kFireBranch).totalDam = gun->dps * MAX_GRENADE_DMG_BY_GUN;
    totalReward.clear();
    waveRewards.clear();
    system.battleStart = engine::Time::Now();
    system.battleDuration = 0;
    SetupEnvironmentFx();
    SetupBlockerConfig();
    for (const auto& prop : Object().GetAllBelow<ControlDynamicObject>()) {
        using enum ControlDynamicObject::Behaviour;
        prop->Init(prop->typeDynamicObject == eTypeDynamicObject::Gift ? Gift : Environment);
    }
}

void Gameplay::PrepareSlotsAndBars() {
    const bool hasBoss = IsCentralBossMission();
    const bool hasBeacons = DSystem::instance()->SubMissionType == SubMissionType::Pylon;
    if (!MainUIEvent::Current()) GuiManager::instance()->mainUIController->Init();
    if (hasBoss || hasBeacons)
        LoadWaveBoss();
    else
        LoadWaveNormal();
    WarmUpPools();

    MainUIEvent& hud = *MainUIEvent::Current();
    hud.SetProgressVisible(!hasBoss);
    // The Surgeon has three health bars, and all other bosses have one.
    const bool isSurgeon = hasBoss && gamePlayWaves.back().zombileBoss->Kind() == ZombieModel::BossSurgeon;
    if (isSurgeon)
        hud.ShowTripleBarProgress(true);
    else if (!hasBeacons)
        hud.ShowTripleBarProgress(false);
}

// Ends a hijack when its time is over. The time begins when the player taps to start the battle.
engine::Routine<> Gameplay::IECountDown_FarmMode() {
    DSystem& system = *DSystem::instance();
    const auto farm = FarmModeManager::Instance();
    while (!farm->startCountDown) co_await engine::NextFrame();
    while (!system.IsGameEnd() && farm->farmMode_CountDownTime > 0) {
        --farm->farmMode_CountDownTime;
        co_await engine::Seconds(1);
    }
    system.isGameEnded = system.endBattle = true;
    Win();
}

// Ends a daily raid when its time is over. The time stands still while the boss can't be hurt.
engine::Routine<> Gameplay::IECountDown_RaidBoss_QZ2() {
    DSystem& system = *DSystem::instance();
    const auto raid = RaidBossManager_QZ2::instance();
    // Some bosses set startCountDown themselves when their entrance is over. For all others the countdown
    // starts as soon as they can be hurt.
    while (!raid->startCountDown) {
        const auto boss = system.boss();
        raid->startCountDown = boss && boss->isStartedAction && !boss->isImmune();
        co_await engine::NextFrame();
    }
    while (!system.IsGameEnd() && raid->raidBoss_TimeCountDown > 0) {
        while (raid->CurrentRaidBoss && raid->CurrentRaidBoss->isImmune()) co_await engine::NextFrame();
        --raid->raidBoss_TimeCountDown;
        co_await engine::Seconds(1);
    }
    system.isGameEnded = system.endBattle = true;
    system.SetIsWin(system.player->curHP() > 0);
    Win();
}

}  // namespace Orvale
