#pragma once

#include <span>

#include "terms/zombie_model.h"

namespace Orvale {

// How an enemy comes into the fight from where it was made ready.
enum class WayIn { SpawnPoint, Route, AreaRoute, FromEgg, Raven, WalkingBoss, StandingBoss, Vehicle };

// What a battle does differently for each boss. Whoever has no row in boss_traits.cpp is none.
struct BossTraits {
    ZombieModel kind = ZombieModel::None;
    WayIn wayIn = WayIn::SpawnPoint;
    float speed = 1;
    bool isOfMissions = true;    // else of the squad raid or the farm mode
    bool isUnstoppable = false;  // he can't be slowed, frozen, locked or pushed
    bool fallsAtOnce = false;    // his death is enough; others count as beaten when their body has gone

    // Most bosses call their escort themselves.
    bool escortReturns = false;     // it comes in again and again, for as long as he lives
    bool escortIsReplaced = false;  // for each whose body has gone, another one is made ready
    bool escortNeverWaits = false;  // who finds the field full stays out, and so do those behind him

    bool IsBoss() const { return kind != ZombieModel::None; }

    static const BossTraits& Of(ZombieModel kind);
    static std::span<const BossTraits> All();
};

}  // namespace Orvale
