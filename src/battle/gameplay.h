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
// InfinityBulletLimited (endless ammunition) and NoReloadLimited (no reloading) are boosters.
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

    // The steps of the player's rage: see `zombiesState`.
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
    void InitBattleData();                  // chooses the battle and its rules
    void InitZombieWaves();                 // plans the waves, but makes no enemies
    // How many enemies of this kind the load of a boss battle prepares. In all battles, 0 means that none
    // comes.
    int MaxZombieSpawnInBattle(ZombieModel kind) const;
    void StartInitBattle();  // makes the enemies

    // ---- Which battle it is
    BattleConfig* CurrBattleConfig() const { return currBattle; }
    BattleConfig* GetBattleConfig() const { return currBattle; }  // the same
    int CurrBattleInfoID() const { return currMission.battleInfoID; }
    // Whether this is a boss battle. Its central boss belongs to no wave, and his death wins.
    bool IsCentralBossMission() const;
    bool IsWaveBasedBossMission() const;  // whether any boss comes: a central boss, or one in the waves
    // The largest share of a boss's health that one grenade may take. Nothing uses this limit yet.
    float MaxDmgFromGrenade() const;

    MisssionInfo currMission;            // the mission that the player has chosen on the world map
    BattleConfig* currBattle = nullptr;  // the battle's row in its table
    int missionID = 0;  // the mission whose rows plan the waves; a random daily one if the battle names none
    // An additional rule that some battles have. Without one, the record is nullptr.
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    SpecialMissionRecord* specialMissionRecord = nullptr;
    // With 0 and 1, the enemies of one spawn point enter one after the other. With 2, each enemy enters at a
    // time of its own, and campaign missions bring their own spawn points. Each version has its own tables.
    std::uint16_t UseSpawnZombieVersion = 0;
    std::unique_ptr<ChallengeChecker> challengeChecker;  // absent in all battles but challenges

    // ---- Waves
    int GetCurrentWave() const { return currWaveBattle; }
    int GetCrtWaveAvoidNegative();  // the same, but first changes currWaveBattle from -1 to 0
    bool IsLastWave() const;        // always true in boss battles
    // Adds to the number of the current wave. With `isForceValue` the value is the new number itself.
    void IncreaseCurrentWave(int valueIncrease, bool isForceValue);
    // The player's walks during this wave, by their group.
    engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> GetPlayerMovingStep(int wave) const;
    void ShowGuiCooldown();  // starts the next wave, or wins after the last one; it shows no countdown
    void EndWaveNormal();    // the same, but first sets currZombieAlive to 0
    void SkipAllUnspawnedZombiesCurrentWave();  // enemies who have not entered yet count as beaten
    void CheatEndCurrentWave();                 // kills the enemies of this wave, if cheats are allowed

    std::vector<GPWave> gamePlayWaves;
    std::vector<ConfigMissionRecord*> listConfigMissionRecord;  // the rows that plan the waves
    int numberWaveBattle = 0;                                   // how many waves the battle has
    int currWaveBattle = 0;                                     // counted from 0; -1 before the first wave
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
        bool longRangeAttack = false;  // see ZombiePlacement
        float fallDownHeight = 0;      // metres from which enemies drop who appear as limp bodies
        engine::Ref<ZombiePlacement> placement;  // the spawn point; absent for some bosses
    };
    // The entry at a spawn point. Bonus enemies of an AR battle enter at `plane` instead, if there is one.
    // At present nothing passes a plane to any of these functions.
    Entry getPositionComing(int index, bool isBonus = false, const Place& plane = {});
    engine::Vec3 GetSpawnPosition(int index) const;
    // Adds a navigation mesh that the scene may lack, for example the one for giants.
    void LoadNavMesh(int agentType);

    void SpawnZombieImmediately();  // lets in the enemies of the first wave that don't wait for their turn
    void StopAllSpawnZombieCoroutine();  // enemies who still wait for their turn won't enter
    // Brings the enemy of a slot into the fight. The wave -1 stands for the current one. `isSpawnZombie` is
    // false if the caller has already added the enemy to currZombieActive. `egg` has no effect here and
    // below.
    void SpawnZombie(ZombieSpawned& slot, int wave, const Place& plane, ZombieEgg* egg, bool isSpawnZombie);
    // Makes an enemy at ZOMBIE_HIDDEN_PLACE. The result is absent if the pool has none of this kind.
    Place SpawnInitZombieType(int zombieId, int kind, ZombieEgg* egg, int wave);
    // Lets the slot's prepared enemy enter, but counts nothing. SpawnZombie calls this, and counts the enemy.
    void StartZombieType(const ZombieSpawned& slot, const Place& plane = {});
    void RemoveZombie();  // a cheat: takes one enemy out of the battle
    // An older way to spawn, which nothing starts (unused/battle/gameplay_older_spawning.cpp).
    engine::Routine<> SpawnZombieAtSpawnPoint(int spawnPoint, std::vector<int> slots, int wave);
    void CheckSmokeParticle(const std::map<int, std::vector<int>>& slotsByPoint, int wave);
    static int GetMaxZombieByDevice() { return 20; }  // the most who may fight at once
    static bool IsZombieCanFly(int kind);

    std::vector<Place> zombieSpawnPoints, zombieWayPoints;  // nothing reads the way points yet
    bool LimitForNewTutorial = false;                       // only the older way to spawn uses this

    // ---- What enemies report, and what follows from it
    void ZombieBeHit(ZombieBase& zombie, double damageDeal);
    void ReallyDead(ZombieBase& zombie);       // counts the death, and may win the battle
    void ZombieDead(ZombieBase& zombie);       // follows ReallyDead, at the end of the enemy's death step
    void ZombieDestroyed(ZombieBase& zombie);  // the enemy's body has gone
    void ZombieEscape();                       // an enemy has got away, which matters only in challenges
    bool OnlyZombieLeftByType(int zombieModel) const;  // no other kind lives; also true if nobody lives
    bool HadZombieLeftByType(int zombieModel) const;   // at least one enemy of this kind lives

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
    void UpdateChallengeObjective();          // nothing calls this yet, as no battle is a challenge
    // Cleans up a scene that stays loaded for the next battle, before the map is shown.
    void DestroySomeObject();
    bool showwingame = false, Showlosegame = false;  // whether Win or Lose has shown the result

    // ---- Counters of this battle. The code of the HUD, the player, guns and enemies changes them.
    // "AtOneShot" means by the last shot, "AtOneReload" since the last reload, and "deadByShotBody" all kills
    // but headshots. Nothing reads deadByShotBody, HealthLostInBattle, IsShoted, isAttacked,
    // listGunFireInBattle and the numbers of ammunition yet. Nothing sets the fields about revivals and
    // endless waves.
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
    void AddWaveReward(const ConfigLuckyMissionGiftRecord& record);   // nothing calls this yet
    int GetRewardAmount(eTypeLuckyGift eType) const;                  // in `totalReward`
    bool CanAddItemDrop(eTypeGiftReward typeGift, int number) const;  // `number` is within the limits below
    std::uint16_t GetBiasReward() const { return 1; }  // a factor for the cash of headshots and combos

    std::vector<ConfigLuckyMissionGiftRecord> totalReward, waveRewards;
    ConfigGiftRewardLimitRecord* giftRewardLimit = nullptr;
    int cashLimit = 0, tokenLimit = 0;  // the most that a single drop may hold

    // ---- Targets
    void AddAttackingPlayerZombie(int id, const Zombie& zb);  // `id` is the id of the player who was hit
    // Whether the enemy lives, is in sight and is within `range` metres. Bosses may be farther away.
    bool CheckIfValidTarget(const Zombie& zb, engine::SceneObject& eye, float range) const;
    // The enemy whom the drone of this player attacks next.
    Zombie FindDroneTargetZombie(PlayerController& beHitPlayer, float range) const;
    Zombie FindZombieRandom(engine::SceneObject& eye) const;  // may give none although enemies are in sight
    // "ZbTarget" means a target that enemies attack: see listZbTarget.
    void AddZbTarget(IEnemyTarget* newTarget);
    void RemoveZbTarget(IEnemyTarget* target);
    IEnemyTarget* GetTargetZb() const;  // the target of the highest priority, or nullptr
    // Dead enemies whom a Mad Genius can revive. Without one who is near, nothing is added, and the result is
    // false.
    bool AddZombieWaitingRevive(ZombieNormalNew& zombie);
    bool RemoveZombieWaitingRevive(ZombieNormalNew& zombie);
    bool IsZombieWaitingRevive(const ZombieNormalNew& zombie) const;
    // The enemy whom this Mad Genius revives next.
    engine::Ref<ZombieNormalNew> GetZombieWaitingRevive(const ZombieBase& zombieMadGenius) const;
    // Parasites, and the enemies (hosts) on whom they sit.
    void AddParasiticTarget(ZombieBase& parasite, ZombieBase& host);
    bool RemoveParasiticTarget(ZombieParasiteNew& parasite);
    bool RemoveParasiticTarget(const ZombieBase& host);          // also makes the parasite drop off its host
    bool ContainKeyParasiticTarget(ZombieBase& parasite) const;  // whether it sits on a host
    bool ContainValueParasiticTarget(const ZombieBase& host) const;  // whether a parasite sits on this enemy

    // The enemies that have hit each player, by the player's id. The enemy with the least health comes first.
    std::map<int, std::vector<Zombie>> AttackingPlayerZombie;
    std::vector<IEnemyTarget*> listZbTarget;  // what enemies can attack besides the players

    // ---- All enemies at once
    void PauseAllZombie();
    void ResumeAllZombie();
    void SlowMotionZombie();  // slows the enemies as in a rage
    // Multiplies an enemy's speed by `moveSpeedBuff` for `duration` seconds.
    void BuffMoveSpeed(ZombieBase& zombie, float moveSpeedBuff, float duration);
    static bool IsApplyLogicDismemberPart();  // whether shots can tear parts off enemies
    static inline engine::PerRun<bool> UseLogicDismemberPart{true};  // nothing switches this off yet
    FlameMatOnZombieManager& flameMatOnZombieManager() { return *_flameMatOnZombieManager; }

    // The player's rage ("pow" in the names), in which enemies hardly move. BeginSlow starts the rage,
    // SlowMotion lasts for `timePow`, and Nomal ends the rage.
    eZombiesState zombiesState = eZombiesState::None;
    float timePow = 5, currentTimePow = 0;  // seconds that a rage lasts, and that the current one has lasted
    float timeChangeTarget = 0.2f;          // seconds in which the player turns to his next target

    // ---- Bosses. A boss can summon a small group of enemies, or call his servants, which are a whole wave.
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
    engine::Routine<> IECountDown_FarmMode();      // ends a hijack when its time is over
    engine::Routine<> IECountDown_RaidBoss_QZ2();  // the same for a daily raid

    // gameplay_plan.cpp
    void ReadMissionRows();
    void CalculateAllZombieBattle();
    float DelayFactor() const;
    GPWave PlanWave(int number, float delayFactor) const;
    void CountKinds();
    void SetMaxZombieType(int kind);  // lowers the number in maxSpawnZombie to its limit
    void LoadWaveNormal();
    void LoadWaveBoss();
    GPWave::Slot MakeSlot(const WaveZombie& planned) const;
    bool CreateZombie(ZombieSpawned& slot, int wave, ZombieEgg* egg = nullptr);

    // gameplay_spawn_points.cpp
    void InitRaidbossSpawnPoints();
    void InitSpawnPointV3();  // for UseSpawnZombieVersion 2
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
    const GPWave* FindWave(int index) const;  // nullptr if there is no such wave

    // gameplay_spawning.cpp
    void CalculateSpawnZombie(int wave);    // calls CalculateSpawnZombieV2 unless the game has ended
    void CalculateSpawnZombieV2(int wave);  // starts to bring a wave in
    // V2 is for UseSpawnZombieVersion 0 and 1, and V3 for version 2.
    engine::Routine<> SpawnZombieAtSpawnPointV2(std::vector<ZombieIndexTime> turns, int wave);
    engine::Routine<> SpawnZombieAtSpawnPointV3(ZombieIndexTime turn, int wave);
    void SpawnThroughPortal(const GPWave::Slot& slot, int wave);
    engine::Routine<> SpawnZombieDelay(float delay, GPWave::Slot slot, int wave);
    float TimeToLeaveSpawnPoint(const ZombieSpawned& slot) const;
    void SpawnMarkedSlots(int wave);                          // lets in the enemies with `spawnImmediately`
    void SpawnLivingZombie_ImmediatelyCurrentWave(int wave);  // lets in all who have not entered yet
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
    void DecideWin();  // the same as DoWin, but doesn't stop the spawning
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
    static void SetBossNumber(CountByKind& counts);  // sets the count of each kind of boss to 1
    bool IsSpecialBoss(int wave) const;              // see BossTraits::escortNeverWaits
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
    std::vector<PlayerMovingRecord*> playerMovingRecords;  // the player's walks when waves begin
    std::vector<PlannedZombie> listZombieBattle;           // WaveZombie::index is a position in this list
    CountByKind maxSpawnZombie;    // how many enemies of each kind the battle load prepares
    CountByKind curSpawnedZombie;  // how many of each kind have been prepared, or have entered since

    std::vector<engine::RoutineHandle> SpawnZombieCoroutine;
    std::vector<ZombieIndexTime> ARZombieQueue;  // bonus enemies; nothing lets them enter yet
    int reserved = 0;            // the part of currZombieActive that still waits for its turn to enter
    GPWave::Slot lastSpawnedZb;  // the slot of the current wave whose turn comes last
    bool hasLastZbInWaveSpawned = false;
    bool mustCheckWaveEnd = false;  // the wave may be over although no enemy has despawned

    float interval = 0;                   // the wait for UpdateZombieAgentPriority; OnFrame explains its unit
    float timelogzombie = 0;              // when LogZombieByTime writes next
    std::vector<ZombieBase*> byDistance;  // only used inside UpdateZombieAgentPriority
    GPWave::Slot target;                  // the enemy at whom the player aims in his rage
    Place stone;  // a stone that this enemy, a boss, has thrown; the player aims at the stone first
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
