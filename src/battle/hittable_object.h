#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The type by which DSystem::ColliderCache finds what a bullet has hit. Only HittableObject derives from it.
class IHittable {
protected:
    ~IHittable() = default;
};

// Anything that a shot or a skill can hit: enemies, their gear, and what they throw.
class HittableObject : public engine::Component, public IHittable {
    DESCRIBED(engine::Component)
public:
    // Called for a hit that has no amount of damage, such as that of a blast, a flame or a saw.
    virtual void BeHit() = 0;
};

}  // namespace Orvale
