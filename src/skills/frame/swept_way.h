#pragma once

#include <cstdint>
#include <vector>

#include "engine/physics/physics.h"

namespace Orvale {

// Finds what a projectile meets on its flight. Call NewHits for the step of each frame. It reports each
// collider only once in a flight, and misses none, however fast the projectile is.
class SweptWay {
public:
    void Begin() { met.clear(); }  // starts a new flight
    // What a ball with this radius touches on the way from `from` to `from + way`, the nearest first.
    std::vector<engine::RaycastHit> NewHits(engine::Vec3 from, engine::Vec3 way, float radius,
                                            engine::LayerMask layers);
    // Whether the flight meets this id for the first time. With the id of an enemy, this is true only for the
    // first of his colliders.
    bool IsFirst(std::uint64_t id);

private:
    std::vector<std::uint64_t> met;  // the ids of colliders, and those given to IsFirst
};

}  // namespace Orvale
