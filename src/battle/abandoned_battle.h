#pragma once

namespace Orvale {

// From the moment that the player leaves it, a battle stands still, until its scene has gone. Its HUD goes
// first, and whoever still moved behind the load's cover would ask for it.
struct AbandonedBattle {
    static void StandStill();  // does nothing without a battle
};

}  // namespace Orvale
