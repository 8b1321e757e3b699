#include <algorithm>

#include "battle/boss_traits.h"
#include "battle/challenge_checker.h"
#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "battle/portals/teleport_blocker.h"
#include "config/tables/battles/config_player_moving.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/quests/quest_manager.h"
#include "player/player_controller.h"
#include "terms/quest_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_egg.h"

// Starts and ends waves. In a usual battle the waves follow each other. In a boss battle (a "central boss
// mission") the boss enters at once, and the enemies of the waves are his escort. With some bosses the escort
// comes again and again until the boss is dead.
namespace Orvale {

namespace {

// Seconds until a fallen escort comes again, and between two checks whether it has fallen.
constexpr float kPauseBeforeEscort = 2, kPauseBetweenChecks = 1;

}  // namespace

const GPWave* Gameplay::FindWave(int index) const {
    return index >= 0 && index < std::ssize(gamePlayWaves) ? &gamePlayWaves[index] : nullptr;
}
GPWave& Gameplay::CurrentWave() { return gamePlayWaves.at(std::max(currWaveBattle, 0)); }

// Before the first wave, currWaveBattle is -1. This function changes it to 0 for good.
int Gameplay::GetCrtWaveAvoidNegative() {
    currWaveBattle = std::max(currWaveBattle, 0);
    return currWaveBattle;
}

bool Gameplay::IsLastWave() const {
    return IsCentralBossMission() ||
           (!gamePlayWaves.empty() && std::ssize(gamePlayWaves) == currWaveBattle + 1);
}

// With `isForceValue` nothing is increased: the value is the new number of the wave.
void Gameplay::IncreaseCurrentWave(int valueIncrease, bool isForceValue) {
    currWaveBattle = isForceValue ? valueIncrease : currWaveBattle + valueIncrease;
    for (const auto& egg : zombieEggs) egg->LevelUp();  // no battle has eggs yet
    const int number = currWaveBattle + 1;              // _startedWave counts from 1
    if (!IsOneOf(number, _startedWave)) _startedWave.push_back(number);
}

engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> Gameplay::GetPlayerMovingStep(int wave) const {
    engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> groups;
    for (PlayerMovingRecord* step : playerMovingRecords)
        if (step->Wave == wave + 1) groups[step->Group].push_back(step);
    return groups;
}

// Only the daily raid (RaidBoss_QZ2) and the hijack (FarmMode) have a countdown.
bool Gameplay::IsCountdownOver() const {
    const MissionType type = GameHub::instance()->missiontype();
    return (type == MissionType::RaidBoss_QZ2 &&
            RaidBossManager_QZ2::instance()->raidBoss_TimeCountDown <= 0) ||
           (type == MissionType::FarmMode && FarmModeManager::Instance()->farmMode_CountDownTime <= 0);
}

// Starts the next wave, or ends the battle if there is none. No countdown is shown.
void Gameplay::ShowGuiCooldown() {
    if (IsCountdownOver()) return Win();
    GameHub& system = *GameHub::instance();
    // The battle's first wave sets the time at which LogZombieByTime writes first.
    if (timelogzombie == 0) timelogzombie = engine::Time::Now() + kSecondsBetweenLogs;

    // The raids, the tower and the hijack begin a boss battle with its last wave. Story battles begin with
    // the first, except for those with beacons (Pylon).
    const bool beginsWithLastWave =
        IsCentralBossMission() && (!IsStoryBattle() || system.SubMissionType == SubMissionType::Pylon);
    if (beginsWithLastWave) {
        IncreaseCurrentWave(numberWaveBattle - 1, /*isForceValue=*/true);
    } else {
        IncreaseCurrentWave(1, /*isForceValue=*/false);
        // The fall film shows the fall that wins the battle. A boss who fell in the wave before has not won
        // it.
        if (const auto film = FallFilm::Current()) film->ForgetBoss();
        if (currWaveBattle > 0)
            system.questManager->Counter(QuestType::ClearWaveByGun, system.player->gun->gunID);
    }

    if (currWaveBattle >= numberWaveBattle) {
        WinAfterLastWave();
    } else if (!system.IsWin()) {
        StartPlayerMoves();
        EndGuiCooldown(/*time=*/0);
    }
    if (const auto hud = MainUIEvent::Current())  // there is no HUD while the player leaves the battle
        hud->ActivePlayerBar(true);
}

// Decides the battle as won, except for modes without an end, and shows the result.
void Gameplay::WinAfterLastWave() {
    GameHub& system = *GameHub::instance();
    const bool hasNoEnd =
        system.missiontype() == MissionType::Endless || system.missiontype() == MissionType::AR;
    const bool countsKills =
        challengeChecker && challengeChecker->challengeType == ChallengeType::KillZombieAsMostAsPossible;
    // The comparison of the two numbers is nearly always true: hardly any battle counts more deaths than
    // enemies.
    if (countsKills || (!system.IsWin() && totalZombie >= currentZombieDestroyed && !hasNoEnd))
        system.SetIsWin(true);
    Win();
}

// In some missions the player walks to another place when a wave begins.
void Gameplay::StartPlayerMoves() {
    for (const auto& [group, steps] : GetPlayerMovingStep(currWaveBattle))
        engine::Timer::After(
            steps.front()->time, [steps = steps] { GameHub::instance()->player->MoveToNewPosition(steps); },
            this);
}

// Starts the current wave. Its enemies enter `time` seconds later, except in boss battles, which have no
// delay.
void Gameplay::EndGuiCooldown(float time) {
    StartRoutine(IsCentralBossMission() ? StartWaveBoss() : StartWaveNormal(time));
    if (const auto& portal = TeleportBlocker::instance()) portal->ActivePortal();
}

engine::Routine<> Gameplay::StartWaveNormal(float time) {
    const int wave = currWaveBattle;
    while (!GameHub::instance()->isGameStarted) co_await engine::NextFrame();
    co_await engine::Seconds(time);
    // When a wave has lost most of its health, ZombieBeHit lets in the rest of its enemies and starts the
    // next wave. If this has happened during the wait, nothing is left to do for this wave.
    if (wave != currWaveBattle) co_return;
    CalculateSpawnZombie(wave);
    currentWaveTime = engine::Time::Now();
    currentWaveTrack = wave;
}

// Lets the boss and his escort enter. If the escort comes again and again, this lasts until the boss is dead.
engine::Routine<> Gameplay::StartWaveBoss() {
    while (!GameHub::instance()->isGameStarted) co_await engine::NextFrame();
    StartBossZb();
    ++currZombieAlive;

    const MissionType type = GameHub::instance()->missiontype();
    // All other bosses call their escort themselves.
    const bool hasEscort = BossTraits::Of(CurrentWave().zombileBoss->Kind()).escortReturns ||
                           type == MissionType::RaidBoss || type == MissionType::FarmMode;
    if (hasEscort)
        co_await BringEscort();
    else if (UseSpawnZombieVersion == 2)
        CalculateSpawnZombie(currWaveBattle);  // also collects the enemies whom the boss may summon
    CountBossZb();  // only for the counts by kind: currZombieAlive and currZombieActive have him already
}

// Repeats these steps until the boss is dead:
// 1. The escort enters.
// 2. The routine waits until the last enemy of the escort has entered, and only the boss is left.
// 3. The slots, each of which stands for one enemy, are made ready for the next enemies.
// With UseSpawnZombieVersion 2 the first step happens only once. Afterwards the boss summons enemies himself,
// and they use the same slots.
engine::Routine<> Gameplay::BringEscort() {
    isKilledBoss = false;
    // RaidBoss is only the squad raid. IsRaidBattle() is also true for the daily raid.
    const bool isSquadRaid = GameHub::instance()->missiontype() == MissionType::RaidBoss;
    bool isComing = false;  // whether CalculateSpawnZombie has been called for the escort
    while (!isKilledBoss) {
        const int index = isSquadRaid ? currWaveBattle : static_cast<int>(gamePlayWaves.size()) - 1;
        GPWave& wave = gamePlayWaves.at(index);
        if (wave.remainZombie > 0 && !isComing) {
            isComing = true;
            CalculateSpawnZombie(index);
        }
        while (!hasLastZbInWaveSpawned) co_await engine::NextFrame();
        co_await engine::Seconds(kPauseBetweenChecks);
        // An enemy is active until his body has gone, so this is a little later than the last death.
        const bool isBossAlone = currZombieActive <= 1;
        if (!isBossAlone || forceStop_Spawn) continue;

        wave.remainZombie = wave.totalAmountZombie;
        for (const GPWave::Slot& slot : wave.zombieList) {
            slot->hasEntered = false;
            if (slot->zombieBase && slot->zombieBase->isDespawned)
                slot->zombieTrans = nullptr;  // the enemy is back in the pool, and the slot needs a new one
        }
        if (UseSpawnZombieVersion != 2) isComing = false;
        if (IsRaidBattle()) currWaveBattle = std::min(currWaveBattle + 1, numberWaveBattle - 1);
        co_await engine::Seconds(kPauseBeforeEscort);
    }
}

// ---- Cutting a wave short

// Goes on to the next wave, even if enemies of the current wave are still alive.
void Gameplay::EndWaveNormal() {
    currZombieAlive = 0;
    ShowGuiCooldown();
}

void Gameplay::SkipAllUnspawnedZombiesCurrentWave() {
    StopAllSpawnZombieCoroutine();
    currentZombieDestroyed +=
        CurrentWave().remainZombie;  // the enemies that have not appeared count as beaten
    CurrentWave().remainZombie = 0;
}

void Gameplay::CheatEndCurrentWave() {
    const GameHub& system = *GameHub::instance();
    if (!BuildInfo::AllowsCheats() || system.zombilePool->NumOfActiveZombie() == 0) return;
    SkipAllUnspawnedZombiesCurrentWave();  // otherwise the wave would go on until these have entered and died
    system.zombilePool->KillAllActiveZombies(system.player.Get());
}

}  // namespace Orvale
