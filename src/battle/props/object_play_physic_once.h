#pragma once

#include "battle/props/touched_object.h"
#include "engine/physics/collider.h"

namespace Orvale {

// Falls apart, forward. Pieces near its middle fly farthest.
class ObjectPlayPhysicOnce : public TouchedObject {
    DESCRIBED(TouchedObject)
public:
    bool isPlayed = false;

private:
    engine::LayerMask Touchers() const override;
    void OnCollision(engine::Collider&, engine::Vec3) override;

    float RadiusForce = 1, Force = 0;
};

}  // namespace Orvale
