#pragma once

#include "engine/physics/collider.h"

namespace Orvale {

// The base of props that react when somebody touches them. Every `TimeUpdate` seconds it checks whether a
// collider is within the bounds of the prop's box, and calls OnCollision for the first that it finds. The box
// is the first box collider on the object or below it.
class TouchedObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Check();  // checks at once

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
    virtual engine::LayerMask Touchers() const;  // the layers whose touch counts; by default only enemies
    // `point` is the position of the other object, not the point of contact.
    virtual void OnCollision(engine::Collider& other, engine::Vec3 point) = 0;

    float TimeUpdate = 0.1f;  // seconds

private:
    engine::Ref<engine::BoxCollider> box;
    float timeCheck = 0;  // seconds until the next check
};

}  // namespace Orvale
