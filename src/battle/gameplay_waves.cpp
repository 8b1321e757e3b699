#include <algorithm>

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
#include "terms/zombie_model.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_egg.h"

// From one wave to the next.
namespace Orvale {

namespace {

// Their escort comes again for as long as they live.
constexpr ZombieModel kWaveBasedBosses[] = {
    ZombieModel::Rocky,     ZombieModel::Chief,     ZombieModel::RipperBoss,    ZombieModel::Sailor2022,
    ZombieModel::Rocky2022, ZombieModel::Chief2023, ZombieModel::RipperBoss2023};
constexpr float kPauseBeforeEscort = 2;

}  // namespace

const GPWave* Gameplay::FindWave(int index) const {
    return index >= 0 && index < std::ssize(gamePlayWaves) ? &gamePlayWaves[index] : nullptr;
}
GPWave& Gameplay::CurrentWave() { return gamePlayWaves.at(std::max(currWaveBattle, 0)); }

int Gameplay::GetCrtWaveAvoidNegative() { return currWaveBattle = std::max(currWaveBattle, 0); }

bool Gameplay::IsLastWave() const {
    return IsCentralBossMission() ||
           (!gamePlayWaves.empty() && std::ssize(gamePlayWaves) == currWaveBattle + 1);
}

void Gameplay::IncreaseCurrentWave(int valueIncrease, bool isForceValue) {
    currWaveBattle = isForceValue ? valueIncrease : currWaveBattle + valueIncrease;
    for (const auto& egg : zombieEggs) egg->LevelUp();
    if (!IsOneOf(currWaveBattle + 1, _startedWave)) _startedWave.push_back(currWaveBattle + 1);
}

engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> Gameplay::GetPlayerMovingStep(int wave) const {
    engine::OrderedMap<int, std::vector<PlayerMovingRecord*>> groups;
    for (PlayerMovingRecord* step : playerMovingRecords)
        if (step->Wave == wave + 1) groups[step->Group].push_back(step);
    return groups;
}

bool Gameplay::IsCountdownOver() const {
    const MissionType type = GameHub::instance()->missiontype();
    return (type == MissionType::RaidBoss_QZ2 &&
            RaidBossManager_QZ2::instance()->raidBoss_TimeCountDown <= 0) ||
           (type == MissionType::FarmMode && FarmModeManager::Instance()->farmMode_CountDownTime <= 0);
}

void Gameplay::ShowGuiCooldown() {
    if (IsCountdownOver()) return Win();
    GameHub& system = *GameHub::instance();
    if (timelogzombie == 0) timelogzombie = engine::Time::Now() + kSecondsBetweenLogs;

    if (IsCentralBossMission() && (!IsStoryBattle() || system.SubMissionType == SubMissionType::Pylon)) {
        IncreaseCurrentWave(numberWaveBattle - 1, true);
    } else {
        IncreaseCurrentWave(1, false);
        if (const auto film = FallFilm::Current()) film->ForgetBoss();
        if (currWaveBattle > 0)
            system.questManager->Counter(QuestType::ClearWaveByGun, system.player->gun->gunID);
    }

    if (currWaveBattle >= numberWaveBattle) {
        WinAfterLastWave();
    } else if (!system.IsWin()) {
        StartPlayerMoves();
        EndGuiCooldown(0);
    }
    if (const auto hud = MainUIEvent::Current())  // else the battle is being left
        hud->ActivePlayerBar(true);
}

void Gameplay::WinAfterLastWave() {
    GameHub& system = *GameHub::instance();
    const bool hasNoEnd =
        system.missiontype() == MissionType::Endless || system.missiontype() == MissionType::AR;
    const bool countsKills =
        challengeChecker && challengeChecker->challengeType == ChallengeType::KillZombieAsMostAsPossible;
    if (countsKills || (!system.IsWin() && totalZombie >= currentZombieDestroyed && !hasNoEnd))
        system.SetIsWin(true);
    Win();
}

void Gameplay::StartPlayerMoves() {
    for (const auto& [group, steps] : GetPlayerMovingStep(currWaveBattle))
        engine::Timer::After(
            steps.front()->time, [steps = steps] { GameHub::instance()->player->MoveToNewPosition(steps); },
            this);
}

void Gameplay::EndGuiCooldown(float time) {
    StartRoutine(IsCentralBossMission() ? StartWaveBoss() : StartWaveNormal(time));
    if (const auto& portal = TeleportBlocker::instance()) portal->ActivePortal();
}

engine::Routine<> Gameplay::StartWaveNormal(float time) {
    const int wave = currWaveBattle;
    while (!GameHub::instance()->isGameStarted) co_await engine::NextFrame();
    co_await engine::Seconds(time);
    if (wave != currWaveBattle) co_return;  // the next one came early, and has brought this one in
    CalculateSpawnZombie(wave);
    currentWaveTime = engine::Time::Now();
    currentWaveTrack = wave;
}

engine::Routine<> Gameplay::StartWaveBoss() {
    while (!GameHub::instance()->isGameStarted) co_await engine::NextFrame();
    StartBossZb();
    ++currZombieAlive;

    const MissionType type = GameHub::instance()->missiontype();
    const bool hasEscort = IsOneOf(CurrentWave().zombileBoss->Kind(), kWaveBasedBosses) ||
                           type == MissionType::RaidBoss || type == MissionType::FarmMode;
    if (hasEscort) isKilledBoss = false;
    // Others may call helpers.
    if (!hasEscort && UseSpawnZombieVersion == 2) CalculateSpawnZombie(currWaveBattle);
    for (bool isComing = false; hasEscort && !isKilledBoss;) {
        const int index =
            type == MissionType::RaidBoss ? currWaveBattle : static_cast<int>(gamePlayWaves.size()) - 1;
        GPWave& wave = gamePlayWaves.at(index);
        if (wave.remainZombie > 0 && !std::exchange(isComing, true)) CalculateSpawnZombie(index);
        while (!hasLastZbInWaveSpawned) co_await engine::NextFrame();
        co_await engine::Seconds(1);
        if (currZombieActive > 1 || forceStop_Spawn) continue;

        wave.remainZombie = wave.totalAmountZombie;
        for (const GPWave::Slot& slot : wave.zombieList) {
            slot->hasEntered = false;
            if (slot->zombieBase && slot->zombieBase->isDespawned)
                slot->zombieTrans = nullptr;  // back in its pool
        }
        if (UseSpawnZombieVersion != 2) isComing = false;
        if (IsRaidBattle()) currWaveBattle = std::min(currWaveBattle + 1, numberWaveBattle - 1);
        co_await engine::Seconds(kPauseBeforeEscort);
    }
    CountBossZb();
}

// ---- Cutting a wave short

void Gameplay::EndWaveNormal() {
    currZombieAlive = 0;
    ShowGuiCooldown();
}

void Gameplay::SkipAllUnspawnedZombiesCurrentWave() {
    StopAllSpawnZombieCoroutine();
    currentZombieDestroyed += std::exchange(CurrentWave().remainZombie, 0);
}

void Gameplay::CheatEndCurrentWave() {
    const GameHub& system = *GameHub::instance();
    if (!BuildInfo::AllowsCheats() || system.zombilePool->NumOfActiveZombie() == 0) return;
    SkipAllUnspawnedZombiesCurrentWave();  // or the wave would wait for them for ever
    system.zombilePool->KillAllActiveZombies(system.player.Get());
}

}  // namespace Orvale
