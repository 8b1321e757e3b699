#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "battle/gp_wave.h"
#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "game/misssion_info.h"
#include "terms/appearance_type.h"
#include "terms/battle_difficulty.h"
#include "terms/mission_type.h"

namespace Orvale {

class FlameMatOnZombieManager;
class IEnemyTarget;
class ObjWindow;
class PlayerController;
class TargetObject;
class TeleportBlocker;
class Victim;
class ZombieParasiteNew;
class ZombieEgg;
class ZombieNormalNew;
class ZombiePlacement;
struct BattleConfig;
struct ChallengeChecker;
struct ConfigGiftRewardLimitRecord;
struct ConfigMissionRecord;
struct PlayerMovingRecord;
struct SpecialMissionRecord;
struct ZombieRecord;
enum class ZombieModel : int;

// What an enemy may drop in a battle.
DESCRIBED_ENUM(eTypeGiftReward, int, GameMoney = 0, PayMoney = 1, Grenades = 2, AidKit = 3, Event = 4,
               InfinityBulletLimited = 5, NoReloadLimited = 6, BoostDamage = 7, BoostCritical = 8,
               BoostFireRate = 9, CrossbowPiece = 10, CrossbowArrow = 11)

// The director of one battle. The battle load has it read the tables, plan the waves and make every enemy
// out of sight; the end of the cut scene starts the first wave. From then on it lives by what the enemies
// report: a hit may bring the next wave early, the last death wins, the last despawn ends a wave.
class Gameplay : public SingletonMono<Gameplay> {
    DESCRIBED(SingletonMono)
public:
    using Place = engine::Ref<engine::SceneObject>;
    using Zombie = engine::Ref<ZombieBase>;
    using CountByKind = std::map<int, int>;  // by ZombieModel

    DESCRIBED_NESTED_ENUM(eZombiesState, int, None = 0, Nomal = 1, BeginSlow = 2, SlowMotion = 3)
    DESCRIBED_NESTED_ENUM(ZombieServant, int, None = 0, KillAllZombieServant = 1,
                          WaitingForZombieServantDead = 2, SpawnZombieServant = 3)

    static constexpr engine::Vec3 ZOMBIE_HIDDEN_PLACE{1000, 1000, 1000};
    static constexpr float MAX_GRENADE_DMG_BY_GUN = 120;

    Gameplay();
    ~Gameplay() override;

    // ---- The battle load, in this order
    static bool& InstantiateNewGamePlay();  // while it runs
    void InitBattleData();
    void InitZombieWaves();
    int MaxZombieSpawnInBattle(ZombieModel kind) const;
    void StartInitBattle();

    // ---- Which battle it is
    BattleConfig* CurrBattleConfig() const { return currBattle; }
    BattleConfig* GetBattleConfig() const { return currBattle; }
    int CurrBattleInfoID() const { return currMission.battleInfoID; }
    bool IsCentralBossMission() const;
    bool IsWaveBasedBossMission() const;
    float MaxDmgFromGrenade() const;

    MisssionInfo currMission;
    BattleConfig* currBattle = nullptr;
    int missionID = 0;  // whose rows plan the waves: the battle's, or a daily one by chance
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    SpecialMissionRecord* specialMissionRecord = nullptr;
    std::uint16_t UseSpawnZombieVersion = 0;  // 2: the mission brings its own spawn points
    std::unique_ptr<ChallengeChecker> challengeChecker;

    // ---- Waves
    int GetCurrentWave() const { return currWaveBattle; }
    int GetCrtWaveAvoidNegative();  // from 0; this also ends the -1 before the first
    bool IsLastWave() const;
    void IncreaseCurrentWave(int valueIncrease, bool isForceValue);  // forced: to that very wave
    engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> GetPlayerMovingStep(int wave) const;
    void ShowGuiCooldown();  // on to the next wave, or to the win
    void EndWaveNormal();
    void SkipAllUnspawnedZombiesCurrentWave();
    void CheatEndCurrentWave();

    std::vector<GPWave> gamePlayWaves;
    std::vector<ConfigMissionRecord*> listConfigMissionRecord;
    int numberWaveBattle = 0;
    int currWaveBattle = 0;     // from 0; -1 before the first
    int currentWaveTrack = -1;  // the last that began to spawn, and when
    float currentWaveTime = std::numeric_limits<float>::max();
    std::vector<int> _startedWave;                            // waves from 1, here and in the next line
    std::map<int, double> _totalHpPerWave, _trackDmgPerWave;  // damage -1: the next one came early
    bool forceStop_Spawn = false;                             // a boss holds its escort back
    std::vector<engine::Ref<ZombieEgg>> zombieEggs;

    // ---- Spawning
    struct Entry {
        engine::Vec3 position;
        float rotation = 0;
        AppearanceType appearance = AppearanceType::Normal;
        Place target;
        bool longRangeAttack = false;
        float fallDownHeight = 0;
        engine::Ref<ZombiePlacement> placement;
    };
    Entry getPositionComing(int index, bool isBonus = false, const Place& plane = {});
    engine::Vec3 GetSpawnPosition(int index) const;
    void LoadNavMesh(int agentType);

    void SpawnZombieImmediately();
    void StopAllSpawnZombieCoroutine();
    void SpawnZombie(ZombieSpawned& slot, int wave, const Place& plane, ZombieEgg* egg, bool isSpawnZombie);
    Place SpawnInitZombieType(int zombieId, int kind, ZombieEgg* egg, int wave);  // absent when it fails
    void StartZombieType(const ZombieSpawned& slot, const Place& plane = {});
    void RemoveZombie();
    // The older way, which nothing starts (unused/battle/gameplay_older_spawning.cpp).
    engine::Routine<> SpawnZombieAtSpawnPoint(int spawnPoint, std::vector<int> slots, int wave);
    void CheckSmokeParticle(const std::map<int, std::vector<int>>& slotsByPoint, int wave);
    static int GetMaxZombieByDevice() { return 20; }
    static bool IsZombieCanFly(int kind);

    std::vector<Place> zombieSpawnPoints, zombieWayPoints;
    bool LimitForNewTutorial = false;

    // ---- What enemies report, and what follows from it
    void ZombieBeHit(ZombieBase& zombie, double damageDeal);
    void ReallyDead(ZombieBase& zombie);
    void ZombieDead(ZombieBase& zombie);       // at the end of its death step
    void ZombieDestroyed(ZombieBase& zombie);  // its body has gone
    void ZombieEscape();
    bool OnlyZombieLeftByType(int zombieModel) const;
    bool HadZombieLeftByType(int zombieModel) const;

    int totalZombie = 0, currentZombieDestroyed = 0;
    int currZombieActive = 0;  // against the wave's maximum: from the wait for its turn to its despawn
    int currZombieAlive = 0;
    int countZb = 0;  // that have entered
    CountByKind activeZombieCounts, liveZombieCounts;
    bool isKilledBoss = false;

    // ---- The end. The first outcome holds.
    void Win();    // shows and books it, once; whoever calls this has decided it
    void DoWin();  // decides it, too, and lets nobody else enter
    void Lose(std::string_view reason = {});
    void UpdateChallengeObjective();
    void DestroySomeObject();  // the map is loaded over a scene that stays for the next battle
    bool showwingame = false, Showlosegame = false;

    // ---- What others count of this battle
    std::uint16_t CountZBDeadAtOneShot = 0, CountZBDeadAtOneSkill = 0, CountZBHeadShotAtOneShot = 0;
    int CountZBDeadAtOneReload = 0, CountPlayerBehit = 0, CounterHeadShotPerBattle = 0;
    int numberOfShootedAmmo = 0, numberOfShootedAmmoOnZombie = 0, deadByShotBody = 0;
    int reviveInBattle = 0, remainReviveTimeEndless = 1;
    double HealthLostInBattle = 0;
    bool IsShoted = false, isAttacked = false, isPlayerLowHP = false, isLoadingEndlessWave = false;
    int playingLastShotSniperStep = -1;
    std::vector<int> listGunFireInBattle;
    Zombie Zombie_ZoomIn;

    // ---- Rewards
    void AddTotalReward(const ConfigLuckyMissionGiftRecord& record);
    void AddWaveReward(const ConfigLuckyMissionGiftRecord& record);
    int GetRewardAmount(eTypeLuckyGift eType) const;
    bool CanAddItemDrop(eTypeGiftReward typeGift, int number) const;
    std::uint16_t GetBiasReward() const { return 1; }

    std::vector<ConfigLuckyMissionGiftRecord> totalReward, waveRewards;
    ConfigGiftRewardLimitRecord* giftRewardLimit = nullptr;
    int cashLimit = 0, tokenLimit = 0;  // of a single drop

    // ---- Targets
    void AddAttackingPlayerZombie(int id, const Zombie& zb);
    bool CheckIfValidTarget(const Zombie& zb, engine::SceneObject& eye, float range) const;
    Zombie FindDroneTargetZombie(PlayerController& beHitPlayer, float range) const;
    Zombie FindZombieRandom(engine::SceneObject& eye) const;  // may pass over all of them
    void AddZbTarget(IEnemyTarget* newTarget);
    void RemoveZbTarget(IEnemyTarget* target);
    IEnemyTarget* GetTargetZb() const;  // the first of the highest priority; none when there is none
    bool AddZombieWaitingRevive(ZombieNormalNew& zombie);
    bool RemoveZombieWaitingRevive(ZombieNormalNew& zombie);
    bool IsZombieWaitingRevive(const ZombieNormalNew& zombie) const;
    engine::Ref<ZombieNormalNew> GetZombieWaitingRevive(const ZombieBase& zombieMadGenius) const;
    void AddParasiticTarget(ZombieBase& parasite, ZombieBase& host);
    bool RemoveParasiticTarget(ZombieParasiteNew& parasite);
    bool RemoveParasiticTarget(const ZombieBase& host);  // its parasite lets go
    bool ContainKeyParasiticTarget(ZombieBase& parasite) const;
    bool ContainValueParasiticTarget(const ZombieBase& host) const;

    std::map<int, std::vector<Zombie>> AttackingPlayerZombie;  // by player, the weakest first
    std::vector<IEnemyTarget*> listZbTarget;                   // besides the players

    // ---- All enemies at once
    void PauseAllZombie();
    void ResumeAllZombie();
    void SlowMotionZombie();
    void BuffMoveSpeed(ZombieBase& zombie, float moveSpeedBuff, float duration);
    static bool IsApplyLogicDismemberPart();
    static inline engine::PerRun<bool> UseLogicDismemberPart{true};
    FlameMatOnZombieManager& flameMatOnZombieManager() { return *_flameMatOnZombieManager; }

    eZombiesState zombiesState = eZombiesState::None;  // of the player's rage, in which they all but stand
    float timePow = 5, currentTimePow = 0;
    float timeChangeTarget = 0.2f;

    // ---- Bosses
    void Summon(int index);
    void TrollCallServant() { currentZombieServantState = ZombieServant::KillAllZombieServant; }
    void CallServant() { currentZombieServantState = ZombieServant::SpawnZombieServant; }
    bool IsAllServantDead() const;
    // The latest battle with such a boss that the player has reached: its id, the boss's id and its model.
    static std::tuple<int, std::uint16_t, std::uint16_t> GetBattleIdClosestWithZbType(int zombieModel);
    static std::optional<std::string> GetRaidBossStri(int zombieModel);

    // ---- The level
    std::vector<engine::Ref<ObjWindow>> GetWindowInRange(engine::Vec3 pos, float range) const;
    engine::Ref<Victim> FindVictim(std::string_view name) const;
    void LoadDecor(int mapID);
    void CallActiveObjectImmediately();
    void CheckSpawnNextObject();
    void DisableAllObject();

private:
    // A slot of its wave, and when its turn comes.
    struct ZombieIndexTime {
        int index;
        float time;
    };
    // What the tables say of a slot; `zombie` is none for an unknown id.
    struct PlannedZombie {
        ZombieRecord* zombie;
        const ConfigMissionRecord* row;
        float speed;
    };

    static constexpr float kRageSlowMotion = 0.02f;  // of the usual pace
    static constexpr float kSecondsBetweenLogs = 5;

    // By the mission's type.
    static bool IsStoryBattle();     // a main mission, or one of the short-time event
    static bool IsNumberedBattle();  // those, and the tower's floors
    static bool IsTimedBattle();
    static bool IsRaidBattle();

    void OnCreate() override;
    void OnFrame() override;

    // gameplay.cpp
    void InitMissingComponent();
    void ChooseBattle();
    void ChooseSpecialRule();
    void ChooseSpawnScheme();
    void PrepareSlotsAndBars();
    engine::Routine<> IECountDown_FarmMode();
    engine::Routine<> IECountDown_RaidBoss_QZ2();

    // gameplay_plan.cpp
    void ReadMissionRows();
    void CalculateAllZombieBattle();
    float DelayFactor() const;
    GPWave PlanWave(int number, float delayFactor) const;
    void CountKinds();
    void SetMaxZombieType(int kind);
    void LoadWaveNormal();
    void LoadWaveBoss();
    GPWave::Slot MakeSlot(const WaveZombie& planned) const;
    bool CreateZombie(ZombieSpawned& slot, int wave, ZombieEgg* egg = nullptr);

    // gameplay_spawn_points.cpp
    void InitRaidbossSpawnPoints();
    void InitSpawnPointV3();
    ZombiePlacement& PlacementAt(int index) const;
    void SetupBlockerConfig();
    void HandleBlockerTeleport(const std::vector<std::string>& parts);

    // gameplay_waves.cpp
    bool IsCountdownOver() const;
    void WinAfterLastWave();
    void StartPlayerMoves();
    void EndGuiCooldown(float time);
    engine::Routine<> StartWaveNormal(float time);
    engine::Routine<> StartWaveBoss();
    engine::Routine<> BringEscort();
    GPWave& CurrentWave();
    const GPWave* FindWave(int index) const;

    // gameplay_spawning.cpp
    void CalculateSpawnZombie(int wave);  // unless the game has ended
    void CalculateSpawnZombieV2(int wave);
    engine::Routine<> SpawnZombieAtSpawnPointV2(std::vector<ZombieIndexTime> turns, int wave);
    engine::Routine<> SpawnZombieAtSpawnPointV3(ZombieIndexTime turn, int wave);
    void SpawnThroughPortal(const GPWave::Slot& slot, int wave);
    engine::Routine<> SpawnZombieDelay(float delay, GPWave::Slot slot, int wave);
    float TimeToLeaveSpawnPoint(const ZombieSpawned& slot) const;
    void SpawnMarkedSlots(int wave);
    void SpawnLivingZombie_ImmediatelyCurrentWave(int wave);
    void CheckSmokeParticleV2(const std::vector<GPWave::Slot>& slots);

    // gameplay_zombie_start.cpp
    void Enter(ZombieBase& zombie, const ZombieSpawned& slot, const Place& plane);
    Entry BossEntry(const ZombieSpawned& slot, const Place& plane);

    // gameplay_frame.cpp
    void UpdateZombieAgentPriority();
    void UpdatePow();
    void BeginPow();
    void EndPow();
    void UpdateSpawnTargetObject();
    void LogZombieByTime();

    // gameplay_end.cpp
    void DecideWin();
    void WinAfterKillCam();
    bool IsWaveWornDown() const;
    void CheckWaveEnd();
    void RespawnEscort(const ZombieBase& zombie);

    // gameplay_rewards.cpp, gameplay_level.cpp, gameplay_targets.cpp
    void RollRewardLimits();
    void SetupEnvironmentFx();
    bool AutoFindTarget();
    void ChooseRageTarget(const PlayerController& player);
    void AutoTargetBoss(const GPWave::Slot& bossSpawned, float& distance);

    // gameplay_bosses.cpp
    static void SetBossNumber(CountByKind& counts);
    bool IsSpecialBoss(int wave) const;
    GPWave::Slot InitBoss();
    void StartBossZb();
    void CountBossZb();
    engine::Routine<> DelaySummon(WaveZombie planned, GPWave::Slot slot, int wave);
    void UpdateZombieServant();
    void KillAllZombieServant();
    void SpawnZombieServant();
    void UpdateZombieMoveSpeedDurationBuffed();

    // From the scene
    std::vector<std::string> missingComponent;  // templates that are copied beside the director
    std::vector<Place> environmentFx;           // by rising cost
    std::vector<engine::Ref<Victim>> victims;
    std::vector<engine::Ref<TargetObject>> targetObjects;
    std::vector<engine::Ref<ObjWindow>> windows;
    std::vector<Place> zombieSpawnPointsDefault, zombieWayPointsDefault;  // while a mission's own hold
    Place Smoke3;
    engine::Ref<TeleportBlocker> baseTeleport;
    std::set<int> navmeshSet;

    BattleDifficulty _battleDif = BattleDifficulty::Easy;
    std::vector<PlayerMovingRecord*> playerMovingRecords;
    std::vector<PlannedZombie> listZombieBattle;
    CountByKind maxSpawnZombie, curSpawnedZombie;

    std::vector<engine::RoutineHandle> SpawnZombieCoroutine;
    std::vector<ZombieIndexTime> ARZombieQueue;
    int reserved = 0;  // of currZombieActive: slots that wait out their delay
    GPWave::Slot lastSpawnedZb;
    bool hasLastZbInWaveSpawned = false;
    bool mustCheckWaveEnd = false;  // it may be over although no body has gone

    float interval = 0;  // until enemies are ranked for their way again
    float timelogzombie = 0;
    std::vector<ZombieBase*> byDistance;
    GPWave::Slot target;     // at whom the rage aims
    Place stone;             // that a boss has thrown: it aims at that first
    engine::Tween tweener1;  // the turn to it
    std::unique_ptr<FlameMatOnZombieManager> _flameMatOnZombieManager;

    std::vector<engine::Ref<ZombieNormalNew>> ZombieWaitingRevive;
    std::map<int, Zombie> zombiesSummoned;        // by row; absent until it has entered
    std::map<Zombie, Zombie> dicParasiticTarget;  // who rides whom
    std::map<Zombie, float> ZombieMoveSpeedDurationBuffed;
    ZombieServant currentZombieServantState = ZombieServant::None;
    float timeDead = 0;
};

}  // namespace Orvale
