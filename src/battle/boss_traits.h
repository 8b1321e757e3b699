#pragma once

#include <span>

#include "terms/zombie_model.h"

namespace Orvale {

// How an enemy enters the fight.
enum class WayIn {
    SpawnPoint,    // most enemies
    Route,         // along a route of the scene
    AreaRoute,     // along a route to an area from which the enemy attacks
    FromEgg,       // out of an egg, or along a route if there is no egg
    Raven,         // along a raven's way
    WalkingBoss,   // at a spawn point, which sets his entrance and his first target
    StandingBoss,  // at a spawn point, where the boss simply stands
    Vehicle        // the armoured car of the hijack
};

// What a battle does differently for each boss. An enemy without a row in boss_traits.cpp is no boss. The
// enemies of the waves in a boss's battle are his escort.
struct BossTraits {
    ZombieModel kind = ZombieModel::None;
    WayIn wayIn = WayIn::SpawnPoint;
    float speed = 1;             // metres a second
    bool isOfMissions = true;    // false for the bosses of the squad raid and the hijack
    bool isUnstoppable = false;  // the boss can't be slowed, frozen, locked or pushed
    bool fallsAtOnce = false;    // the boss counts as beaten when he dies; others when their body has gone

    // In missions, bosses without `escortReturns` call their escort themselves.
    bool escortReturns = false;     // the escort enters again and again while the boss lives
    bool escortIsReplaced = false;  // when an escort's body has gone, the next enemy is prepared
    // If the wave's maximum is reached, the next enemy does not wait until there is room. He stays out, and
    // so do all who would follow him from the same spawn point.
    bool escortNeverWaits = false;

    bool IsBoss() const { return kind != ZombieModel::None; }

    static const BossTraits& Of(ZombieModel kind);
    static std::span<const BossTraits> All();
};

}  // namespace Orvale
