/*
 * Times the frames of a crowd that stands still while a skill of a gun skin runs. The constructor
 * equips the gun and the skin before it loads mission 11, and then packs the active enemies into a
 * grid before the player. SetOff starts a skill at the first active enemy, and Measure steps the
 * game frame by frame. SetOff has to come before Measure, or the figures show the crowd alone.
 */
#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/game_run.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/cheats/fast_play.h"
#include "engine/navigation/navigation_agent.h"
#include "game/events/zombie_events.h"
#include "player/player_controller.h"
#include "skills/frame/skill_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::bench {

// Enemies who stand close together and outlast everything, and a player with a skin that has a skill.
class DenseCrowd : public GameRun {
public:
    DenseCrowd(const std::string& gun, int skin, int enemies) {
        constexpr int kMission = 11;
        Run(1);
        DSystem& system = *DSystem::instance();
        const int id = ConfigManager::instance()->configItem()->GetConfigByName(gun)->idItem;
        if (!system.CheckHaveGun(id)) system.InventoryUpdate(id, system.userData->GunLevel(), true);
        system.UnlockGunSkinOnly(gun, skin, true);
        system.EquipedItems(0, id);
        LoadCrowd(kMission, enemies);
        // Gather moves only the enemies that are active at its call, so the crowd gets these
        // seconds to come first.
        Run(6);
        Gather();
        Run(0.5f);
    }

    void SetOff(DamageType kind) {
        PlayerController& player = *DSystem::instance()->player;
        ZombieBase& hit = *ZombiePoolManager::Instance()->ZombiesActive().front();
        FastPlay::SetIsCheatSkill(true);         // whatever its chance
        player.skillMng->FailToInitSkill(kind);  // however short ago the last one was
        player.skillMng->InitSkill(
            kind, {.player = player, .zombie = hit, .damage = 100, .pointHit = hit.Position()});
    }

    // The mean of the frames, and the longest one as a counter.
    void Measure(benchmark::State& state) {
        using Clock = std::chrono::steady_clock;
        std::chrono::duration<double, std::milli> longest{};
        for (auto _ : state) {
            const auto begin = Clock::now();
            Frame();
            // The clock's own duration has another type than the double milliseconds, so max is
            // told which one to use.
            longest = std::max<decltype(longest)>(longest, Clock::now() - begin);
        }
        state.counters["longestMs"] = longest.count();
    }

private:
    static void Gather() {
        constexpr int kInRow = 6;
        constexpr float kApart = 0.7f, kNearest = 8;
        const PlayerController& player = *DSystem::instance()->player;
        int place = 0;
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
            const engine::Vec3 spot{kApart * static_cast<float>(place % kInRow) - 2,
                                    -PlayerController::PlayerStandHeight,
                                    kNearest + kApart * static_cast<float>(place / kInRow)};
            ++place;
            enemy->SetOriginalSpeed(0);
            enemy->SetMoveSpeed(0);
            // The grid has six columns: enemy 7 gets column 1 and row 1, which is x = 0.7 - 2 =
            // -1.3 and z = 8 + 0.7 = 8.7 before the rotation.
            enemy->Get<engine::NavigationAgent>()->Warp(
                player.Position() + engine::Rotation::Euler(0, player.PlayerRotationDefaltY, 0) * spot);
            enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = 1e9);
        }
    }
};

}  // namespace Orvale::bench
