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

// What an enemy may drop in a battle. GameMoney is cash, PayMoney is gold, and Event is an event's token.
DESCRIBED_ENUM(eTypeGiftReward, int, GameMoney = 0, PayMoney = 1, Grenades = 2, AidKit = 3, Event = 4,
               InfinityBulletLimited = 5, NoReloadLimited = 6, BoostDamage = 7, BoostCritical = 8,
               BoostFireRate = 9, CrossbowPiece = 10, CrossbowArrow = 11)

// The director of one battle. During the battle load it reads the tables, plans the waves and makes every
// enemy at ZOMBIE_HIDDEN_PLACE. The end of the cut scene starts the first wave. From then on the enemies'
// reports decide what happens next:
// - a hit can start the next wave early, when the current wave has lost most of its health,
// - the despawn of a wave's last enemy ends the wave,
// - the death of the battle's last enemy wins.
class Gameplay : public SingletonMono<Gameplay> {
    DESCRIBED(SingletonMono)
public:
    using Place = engine::Ref<engine::SceneObject>;
    using Zombie = engine::Ref<ZombieBase>;
    using CountByKind = std::map<int, int>;  // by ZombieModel

    DESCRIBED_NESTED_ENUM(eZombiesState, int, None = 0, Nomal = 1, BeginSlow = 2, SlowMotion = 3)
    // The steps in which the servants of a boss are replaced: see TrollCallServant and CallServant.
    DESCRIBED_NESTED_ENUM(ZombieServant, int, None = 0, KillAllZombieServant = 1,
                          WaitingForZombieServantDead = 2, SpawnZombieServant = 3)

    static constexpr engine::Vec3 ZOMBIE_HIDDEN_PLACE{1000, 1000, 1000};  // where enemies wait for their turn
    // The player's special fire ability deals this many times the damage per second of his stronger gun.
    static constexpr float MAX_GRENADE_DMG_BY_GUN = 120;

    Gameplay();
    ~Gameplay() override;

    // ---- The battle load, in this order
    static bool& InstantiateNewGamePlay();  // true while a battle is being loaded
    void InitBattleData();
    void InitZombieWaves();
    // How many enemies of this kind the load of a boss battle prepares. In all battles, 0 means that none
    // comes.
    int MaxZombieSpawnInBattle(ZombieModel kind) const;
    void StartInitBattle();

    // ---- Which battle it is
    BattleConfig* CurrBattleConfig() const { return currBattle; }
    BattleConfig* GetBattleConfig() const { return currBattle; }
    int CurrBattleInfoID() const { return currMission.battleInfoID; }
    // Whether this is a boss battle. Its central boss belongs to no wave, and his death wins.
    bool IsCentralBossMission() const;
    bool IsWaveBasedBossMission() const;  // whether any boss comes: a central boss, or one in the waves
    // The largest share of a boss's health that one grenade may take. Nothing uses this limit yet.
    float MaxDmgFromGrenade() const;

    MisssionInfo currMission;
    BattleConfig* currBattle = nullptr;
    int missionID = 0;  // the mission whose rows plan the waves; a random daily one if the battle names none
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    SpecialMissionRecord* specialMissionRecord = nullptr;
    // With 0 and 1, the enemies of one spawn point enter one after the other. With 2, each enemy enters at a
    // time of its own, and campaign missions bring their own spawn points. Each version has its own tables.
    std::uint16_t UseSpawnZombieVersion = 0;
    std::unique_ptr<ChallengeChecker> challengeChecker;  // absent in all battles but challenges

    // ---- Waves
    int GetCurrentWave() const { return currWaveBattle; }
    int GetCrtWaveAvoidNegative();  // the same, but first changes currWaveBattle from -1 to 0
    bool IsLastWave() const;
    // Adds to the number of the current wave. With `isForceValue` the value is the new number itself.
    void IncreaseCurrentWave(int valueIncrease, bool isForceValue);
    // The player's walks during this wave, by their group.
    engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> GetPlayerMovingStep(int wave) const;
    void ShowGuiCooldown();  // starts the next wave, or wins after the last one; it shows no countdown
    void EndWaveNormal();    // starts the next wave, or wins after the last one
    void SkipAllUnspawnedZombiesCurrentWave();  // enemies who have not entered yet count as beaten
    void CheatEndCurrentWave();

    std::vector<GPWave> gamePlayWaves;
    std::vector<ConfigMissionRecord*> listConfigMissionRecord;
    int numberWaveBattle = 0;
    int currWaveBattle = 0;  // counted from 0; -1 before the first wave
    // The wave whose enemies began to enter last, and the time when they began. In boss battles the wave
    // stays -1.
    int currentWaveTrack = -1;
    float currentWaveTime = std::numeric_limits<float>::max();
    // The next three count waves from 1, unlike currWaveBattle.
    std::vector<int> _startedWave;
    std::map<int, double> _totalHpPerWave;
    // The damage dealt to each wave; -1 if the next wave came early because of the damage.
    std::map<int, double> _trackDmgPerWave;
    bool forceStop_Spawn = false;                    // a boss sets this to hold his escort back
    std::vector<engine::Ref<ZombieEgg>> zombieEggs;  // nothing adds eggs yet

    // ---- Spawning
    // Where and how an enemy enters.
    struct Entry {
        engine::Vec3 position;
        float rotation = 0;  // degrees round the vertical axis
        AppearanceType appearance = AppearanceType::Normal;
        Place target;                  // where the enemy walks first; none for straight to the player
        bool longRangeAttack = false;  // it attacks as soon as it has appeared
        float fallDownHeight = 0;
        engine::Ref<ZombiePlacement> placement;
    };
    // The entry at a spawn point. Bonus enemies of an AR battle enter at `plane` instead, if there is one.
    Entry getPositionComing(int index, bool isBonus = false, const Place& plane = {});
    engine::Vec3 GetSpawnPosition(int index) const;
    void LoadNavMesh(int agentType);

    void SpawnZombieImmediately();  // lets in the enemies of the first wave that don't wait for their turn
    void StopAllSpawnZombieCoroutine();
    // Brings the enemy of a slot into the fight. The wave -1 stands for the current one. `isSpawnZombie` is
    // false if the caller has already added the enemy to currZombieActive.
    void SpawnZombie(ZombieSpawned& slot, int wave, const Place& plane, ZombieEgg* egg, bool isSpawnZombie);
    // Makes an enemy at ZOMBIE_HIDDEN_PLACE. The result is absent if the pool has none of this kind.
    Place SpawnInitZombieType(int zombieId, int kind, ZombieEgg* egg, int wave);
    void StartZombieType(const ZombieSpawned& slot, const Place& plane = {});
    void RemoveZombie();  // a cheat: takes one enemy out of the battle
    // An older way to spawn, which nothing starts (unused/battle/gameplay_older_spawning.cpp).
    engine::Routine<> SpawnZombieAtSpawnPoint(int spawnPoint, std::vector<int> slots, int wave);
    void CheckSmokeParticle(const std::map<int, std::vector<int>>& slotsByPoint, int wave);
    static int GetMaxZombieByDevice() { return 20; }
    static bool IsZombieCanFly(int kind);

    std::vector<Place> zombieSpawnPoints, zombieWayPoints;
    bool LimitForNewTutorial = false;  // only the older way to spawn uses this

    // ---- What enemies report, and what follows from it
    void ZombieBeHit(ZombieBase& zombie, double damageDeal);
    void ReallyDead(ZombieBase& zombie);
    void ZombieDead(ZombieBase& zombie);       // follows ReallyDead, at the end of the enemy's death step
    void ZombieDestroyed(ZombieBase& zombie);  // the enemy's body has gone
    void ZombieEscape();
    bool OnlyZombieLeftByType(int zombieModel) const;
    bool HadZombieLeftByType(int zombieModel) const;

    // The enemies of all waves, and how many of them have died. The deaths of boss battles are not counted
    // here.
    int totalZombie = 0, currentZombieDestroyed = 0;
    // The enemies that count against the wave's maximum. Most count from the wait for their turn on, and all
    // of them until their body has gone.
    int currZombieActive = 0;
    int currZombieAlive = 0;         // no rule uses it; deaths are taken off only in boss battles
    int countZb = 0;                 // all enemies that have entered since the battle's start
    CountByKind activeZombieCounts;  // the enemies whose bodies are still in the scene
    CountByKind liveZombieCounts;    // the enemies who have not died yet
    bool isKilledBoss = false;       // if true, a boss battle is won as soon as no enemy is active

    // ---- The end. Once a battle is won or lost, its outcome stays.
    // Shows the result, once, and counts the battle as won. This does not decide that the battle is won: the
    // caller has called DSystem::SetIsWin before, if it is.
    void Win();
    void DoWin();                             // stops the spawning, sets DSystem::SetIsWin and calls Win
    void Lose(std::string_view reason = {});  // the reason is ignored
    void UpdateChallengeObjective();
    // Cleans up a scene that stays loaded for the next battle, before the map is shown.
    void DestroySomeObject();
    bool showwingame = false, Showlosegame = false;  // whether Win or Lose has shown the result

    // ---- Counters of this battle. The code of the HUD, the player, guns and enemies changes them.
    // "AtOneShot" means by the last shot, "AtOneReload" since the last reload, and "deadByShotBody" all kills
    // but headshots.
    std::uint16_t CountZBDeadAtOneShot = 0, CountZBDeadAtOneSkill = 0, CountZBHeadShotAtOneShot = 0;
    int CountZBDeadAtOneReload = 0, CountPlayerBehit = 0, CounterHeadShotPerBattle = 0;
    int numberOfShootedAmmo = 0, numberOfShootedAmmoOnZombie = 0, deadByShotBody = 0;
    int reviveInBattle = 0, remainReviveTimeEndless = 1;
    double HealthLostInBattle = 0;
    bool IsShoted = false, isAttacked = false, isPlayerLowHP = false, isLoadingEndlessWave = false;
    int playingLastShotSniperStep = -1;  // the step of a sniper's filmed last shot; -1 while none is filmed
    std::vector<int> listGunFireInBattle;
    Zombie Zombie_ZoomIn;  // nothing sets it yet

    // ---- Rewards
    void AddTotalReward(const ConfigLuckyMissionGiftRecord& record);
    void AddWaveReward(const ConfigLuckyMissionGiftRecord& record);
    int GetRewardAmount(eTypeLuckyGift eType) const;
    bool CanAddItemDrop(eTypeGiftReward typeGift, int number) const;
    std::uint16_t GetBiasReward() const { return 1; }

    std::vector<ConfigLuckyMissionGiftRecord> totalReward, waveRewards;
    ConfigGiftRewardLimitRecord* giftRewardLimit = nullptr;
    int cashLimit = 0, tokenLimit = 0;  // the most that a single drop may hold

    // ---- Targets
    void AddAttackingPlayerZombie(int id, const Zombie& zb);
    bool CheckIfValidTarget(const Zombie& zb, engine::SceneObject& eye, float range) const;
    Zombie FindDroneTargetZombie(PlayerController& beHitPlayer, float range) const;
    Zombie FindZombieRandom(engine::SceneObject& eye) const;  // may give none although enemies are in sight
    void AddZbTarget(IEnemyTarget* newTarget);
    void RemoveZbTarget(IEnemyTarget* target);
    IEnemyTarget* GetTargetZb() const;  // the target of the highest priority, or nullptr
    bool AddZombieWaitingRevive(ZombieNormalNew& zombie);
    bool RemoveZombieWaitingRevive(ZombieNormalNew& zombie);
    bool IsZombieWaitingRevive(const ZombieNormalNew& zombie) const;
    engine::Ref<ZombieNormalNew> GetZombieWaitingRevive(const ZombieBase& zombieMadGenius) const;
    void AddParasiticTarget(ZombieBase& parasite, ZombieBase& host);
    bool RemoveParasiticTarget(ZombieParasiteNew& parasite);
    bool RemoveParasiticTarget(const ZombieBase& host);  // also makes the parasite drop off its host
    bool ContainKeyParasiticTarget(ZombieBase& parasite) const;
    bool ContainValueParasiticTarget(const ZombieBase& host) const;

    // The enemies that have hit each player, by the player's id. The enemy with the least health comes first.
    std::map<int, std::vector<Zombie>> AttackingPlayerZombie;
    std::vector<IEnemyTarget*> listZbTarget;  // what enemies can attack besides the players

    // ---- All enemies at once
    void PauseAllZombie();
    void ResumeAllZombie();
    void SlowMotionZombie();  // slows the enemies as in a rage
    void BuffMoveSpeed(ZombieBase& zombie, float moveSpeedBuff, float duration);
    static bool IsApplyLogicDismemberPart();  // whether shots can tear parts off enemies
    static inline engine::PerRun<bool> UseLogicDismemberPart{true};
    FlameMatOnZombieManager& flameMatOnZombieManager() { return *_flameMatOnZombieManager; }

    // The player's rage, in which enemies hardly move. BeginSlow starts the rage, SlowMotion lasts for
    // `timePow`, and Nomal ends the rage.
    eZombiesState zombiesState = eZombiesState::None;
    float timePow = 5, currentTimePow = 0;  // seconds that a rage lasts, and that the current one has lasted
    float timeChangeTarget = 0.2f;          // seconds in which the player turns to his next target

    // ---- Bosses
    void Summon(int index);  // the index of a group among those that the current wave has for its boss
    // The Troll's old servants die before new ones come. Other bosses keep theirs.
    void TrollCallServant() { currentZombieServantState = ZombieServant::KillAllZombieServant; }
    void CallServant() { currentZombieServantState = ZombieServant::SpawnZombieServant; }
    bool IsAllServantDead() const;
    // The latest battle with such a boss that the player has reached, or the first battle with one. The
    // result is the battle's id (-1 if there is no such battle), the boss's id and `zombieModel`.
    static std::tuple<int, std::uint16_t, std::uint16_t> GetBattleIdClosestWithZbType(int zombieModel);
    static std::optional<std::string> GetRaidBossStri(int zombieModel);  // `bossStr` of the same battle

    // ---- The level
    std::vector<engine::Ref<ObjWindow>> GetWindowInRange(engine::Vec3 pos, float range) const;
    engine::Ref<Victim> FindVictim(std::string_view name) const;
    void LoadDecor(int mapID);  // nothing calls this yet
    // These three are for the shooting targets, which no place has yet.
    void CallActiveObjectImmediately();  // shows those that need not wait
    void CheckSpawnNextObject();         // a target has gone: brings the next one, or wins
    void DisableAllObject();

private:
    // When an enemy's turn to enter comes.
    struct ZombieIndexTime {
        int index;   // of the enemy's slot in its wave
        float time;  // seconds since the start of the wave
    };
    // What the tables say about one enemy of the battle.
    struct PlannedZombie {
        ZombieRecord* zombie;  // nullptr if the table of enemies lacks the row's id
        const ConfigMissionRecord* row;
        float speed;
    };

    static constexpr float kRageSlowMotion = 0.02f;  // the pace of enemies during a rage; 1 is the usual pace
    static constexpr float kSecondsBetweenLogs = 5;

    // These depend only on the mission's type.
    static bool IsStoryBattle();     // a mission of the campaign or of the Outbreak
    static bool IsNumberedBattle();  // a story battle, or a floor of the tower
    static bool IsTimedBattle();     // the daily raid or the hijack
    static bool IsRaidBattle();      // the daily raid or the squad raid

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
    void EndGuiCooldown(float time);  // starts the current wave
    engine::Routine<> StartWaveNormal(float time);
    engine::Routine<> StartWaveBoss();
    engine::Routine<> BringEscort();
    GPWave& CurrentWave();
    const GPWave* FindWave(int index) const;

    // gameplay_spawning.cpp
    void CalculateSpawnZombie(int wave);    // calls CalculateSpawnZombieV2 unless the game has ended
    void CalculateSpawnZombieV2(int wave);  // starts to bring a wave in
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
    std::vector<std::string> missingComponent;  // names of templates that each battle adds to the scene
    std::vector<Place> environmentFx;           // the cheapest effect comes first
    std::vector<engine::Ref<Victim>> victims;
    std::vector<engine::Ref<TargetObject>> targetObjects;
    std::vector<engine::Ref<ObjWindow>> windows;
    // The scene's own points, if the mission has replaced zombieSpawnPoints and zombieWayPoints; else empty.
    std::vector<Place> zombieSpawnPointsDefault, zombieWayPointsDefault;
    Place Smoke3;  // the smoke from which the walkers of an AR battle come
    engine::Ref<TeleportBlocker> baseTeleport;
    std::set<int> navmeshSet;  // the agent types for which LoadNavMesh has been called

    BattleDifficulty _battleDif = BattleDifficulty::Easy;
    std::vector<PlayerMovingRecord*> playerMovingRecords;
    std::vector<PlannedZombie> listZombieBattle;
    CountByKind maxSpawnZombie;    // how many enemies of each kind the battle load prepares
    CountByKind curSpawnedZombie;  // how many of each kind have been prepared, or have entered since

    std::vector<engine::RoutineHandle> SpawnZombieCoroutine;
    std::vector<ZombieIndexTime> ARZombieQueue;  // bonus enemies, which don't enter by themselves
    int reserved = 0;            // the part of currZombieActive that still waits for its turn to enter
    GPWave::Slot lastSpawnedZb;  // the slot of the current wave whose turn comes last
    bool hasLastZbInWaveSpawned = false;
    bool mustCheckWaveEnd = false;  // the wave may be over although no enemy has despawned

    float interval = 0;       // time until UpdateZombieAgentPriority runs again
    float timelogzombie = 0;  // when LogZombieByTime writes next
    std::vector<ZombieBase*> byDistance;
    GPWave::Slot target;  // the enemy at whom the player aims in his rage
    Place stone;          // a stone that this enemy, a boss, has thrown; the player aims at the stone first
    engine::Tween tweener1;  // turns the player to his target
    std::unique_ptr<FlameMatOnZombieManager> _flameMatOnZombieManager;

    std::vector<engine::Ref<ZombieNormalNew>> ZombieWaitingRevive;
    std::map<int, Zombie> zombiesSummoned;  // by WaveZombie::idInMission; none until the enemy has entered
    std::map<Zombie, Zombie> dicParasiticTarget;            // the host of each parasite
    std::map<Zombie, float> ZombieMoveSpeedDurationBuffed;  // seconds for which each enemy stays faster
    ZombieServant currentZombieServantState = ZombieServant::None;
    float timeDead = 0;  // seconds since the servants were killed
};

}  // namespace Orvale
