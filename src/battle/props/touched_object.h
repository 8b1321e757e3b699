#pragma once

#include "engine/physics/collider.h"

namespace Orvale {

// Looks a few times a second who stands within the upright bounds of the first box on or below its object.
class TouchedObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Check();  // now

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
    virtual engine::LayerMask Touchers() const;
    virtual void OnCollision(engine::Collider& other, engine::Vec3 point) = 0;

    float TimeUpdate = 0.1f;

private:
    engine::Ref<engine::BoxCollider> box;
    float timeCheck = 0;
};

}  // namespace Orvale
