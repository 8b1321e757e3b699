#pragma once

namespace Orvale {

// When the player leaves a battle, its time stops until its scene has been removed. The HUD is removed before
// the scene. Enemies and shots that still moved behind the loading screen would look for the HUD and fail.
struct AbandonedBattle {
    static void StandStill();  // does nothing without a battle
};

}  // namespace Orvale
