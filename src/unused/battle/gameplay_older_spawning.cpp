/*
 * Sends the enemies of one spawn point into the battle one after another, with currZombieActive as
 * the count that holds them back. The routine sleeps for the point's delay, then for each slot
 * waits for room, spawns and sleeps until the place is clear. The second method flattens the slots
 * of all points into one list for CheckSmokeParticleV2.
 */
#include "battle/gameplay.h"

#include "config/tables/battles/config_mission.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/zombie_model.h"
#include "tutorial/d_tutorial_manager.h"

namespace Orvale {

// One wait for the whole spawn point, and then each slot as soon as the one before has left it.
engine::Routine<> Gameplay::SpawnZombieAtSpawnPoint(int spawnPoint, std::vector<int> slots, int index) {
    const GameHub& system = *GameHub::instance();
    const GPWave& wave = gamePlayWaves[index];
    // If several zombies are planned for this point, the last one's delay counts; with none it
    // stays 0.
    float wait = 0;
    for (const WaveZombie& planned : wave.zombies)
        if (planned.spawnPoint == spawnPoint) wait = listZombieBattle[planned.index].row->timeWaitingSpawn;
    co_await engine::Seconds(wait);

    const auto isFull = [&] { return currZombieActive >= wave.maxZombies; };
    for (const int place : slots) {
        // A full wave with a special boss gives up its remaining slots instead of waiting, except
        // in a raid.
        if (isFull() && IsSpecialBoss(index) && system.missiontype() != MissionType::RaidBoss) co_return;
        while (!system.isGameStarted || *DTutorialManager::isSlowMotion || isFull() ||
               system.player->isDead() || (LimitForNewTutorial && currZombieActive > 0))
            co_await engine::NextFrame();
        // Tested after the wait, because the battle may have ended meanwhile.
        if (system.endBattle || (IsCentralBossMission() && isKilledBoss)) co_return;

        const GPWave::Slot slot = wave.zombieList[place];
        if (slot->isBonus) ARZombieQueue.push_back({place, 0});
        if (slot->isBonus || slot->spawnImmediately) continue;
        const bool flies = IsZombieCanFly(slot->zombieType);
        if (system.missiontype() == MissionType::AR && !flies && slot->Kind() != ZombieModel::CrawlCeiling) {
            // Counted before the portal call, so isFull already includes it.
            ++currZombieActive;
            SpawnThroughPortal(slot, index);
        } else {
            SpawnZombie(*slot, index, {}, nullptr, true);
        }
        // A flier with speed 4 holds the place for 1 / 4 = 0.25 seconds. Speed 0 can't be divided
        // by and takes the other branch.
        co_await engine::Seconds(flies && slot->zombieMoveSpeed > 0 ? 1 / slot->zombieMoveSpeed
                                                                    : TimeToLeaveSpawnPoint(*slot));
    }
}

void Gameplay::CheckSmokeParticle(const std::map<int, std::vector<int>>& slotsByPoint, int wave) {
    std::vector<GPWave::Slot> slots;
    for (const auto& [point, places] : slotsByPoint)
        for (const int place : places) slots.push_back(gamePlayWaves[wave].zombieList[place]);
    CheckSmokeParticleV2(slots);
}

}  // namespace Orvale
