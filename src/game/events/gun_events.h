#pragma once

#include "engine/core/referable.h"

// What the player's guns do, posted on DSystem::Events().
namespace Orvale {

class GunController;
struct SetStatusEvent;
enum class GunAnimIdx : int;

// A gun has been set up for the player, with its model and crosshair.
struct OnGunInitCompleteEvent {
    engine::Ref<GunController> Gun;
};
struct OnGunChangeInCombatEvent {};  // the player has changed to the gun in his other slot

// The gun in the player's hands starts to do something else, such as to reload.
struct OnGunStatusChangeEvent {
    enum class AnimTimeline { Begin = 0, End = 1 };

    const SetStatusEvent& Status;
    engine::Ref<GunController> Gun;
    AnimTimeline Timeline = AnimTimeline::Begin;  // the game never posts End
    GunAnimIdx Idx{};                             // the game never sets this field
};

}  // namespace Orvale
