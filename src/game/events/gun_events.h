#pragma once

#include "engine/core/referable.h"

// What the player's guns do, told on DSystem::Events().
namespace Orvale {

class GunController;
struct SetStatusEvent;
enum class GunAnimIdx : int;

struct OnGunInitCompleteEvent {
    engine::Ref<GunController> Gun;
};
struct OnGunChangeInCombatEvent {};

struct OnGunStatusChangeEvent {
    enum class AnimTimeline { Begin = 0, End = 1 };

    const SetStatusEvent& Status;
    engine::Ref<GunController> Gun;
    AnimTimeline Timeline = AnimTimeline::Begin;
    GunAnimIdx Idx{};
};

}  // namespace Orvale
