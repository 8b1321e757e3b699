#pragma once

#include <cstdint>
#include <vector>

#include "engine/physics/physics.h"

namespace Orvale {

// Whom something in flight meets: each collider once, in their order, however far it goes in a frame.
class SweptWay {
public:
    void Begin() { met.clear(); }
    std::vector<engine::RaycastHit> NewHits(engine::Vec3 from, engine::Vec3 way, float radius,
                                            engine::LayerMask layers);
    bool IsFirst(std::uint64_t id);  // also of an enemy, who may have several colliders

private:
    std::vector<std::uint64_t> met;  // ids
};

}  // namespace Orvale
