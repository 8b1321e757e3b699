#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Marks what bullets may strike.
class IHittable {
protected:
    ~IHittable() = default;
};

// Anything that a shot or a skill can strike: enemies, their gear, what they throw.
class HittableObject : public engine::Component, public IHittable {
    DESCRIBED(engine::Component)
public:
    // Struck by something that brings no damage figure of its own: a blast, a flame, a saw.
    virtual void BeHit() = 0;
};

}  // namespace Orvale
