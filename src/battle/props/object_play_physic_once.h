#pragma once

#include "battle/props/touched_object.h"
#include "engine/physics/collider.h"

namespace Orvale {

// A prop that falls apart when an enemy or the player touches it. Its pieces fly forward, those near its
// middle the farthest.
class ObjectPlayPhysicOnce : public TouchedObject {
    DESCRIBED(TouchedObject)
public:
    bool isPlayed = false;  // whether the prop has fallen apart

private:
    engine::LayerMask Touchers() const override;
    void OnCollision(engine::Collider&, engine::Vec3) override;

    float RadiusForce = 1;  // metres from the middle to where a piece gets no push any more
    float Force = 0;        // the push on a piece in the very middle, in newtons
};

}  // namespace Orvale
