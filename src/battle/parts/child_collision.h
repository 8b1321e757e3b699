#pragma once

#include <functional>

#include "engine/physics/physics.h"
#include "engine/scene/component.h"

namespace Orvale {

// Tells the owner of a projectile or an effect what the collider on this object touches.
class ChildCollision : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `onTrigger` is called if one of the two colliders is a trigger, which lets everything through.
    std::function<void(const engine::Contact& contact)> onCollision;
    std::function<void(engine::Collider& other)> onTrigger;

private:
    void OnContactEnter(const engine::Contact& contact) override;
    void OnTriggerEnter(engine::Collider& other) override;
};

}  // namespace Orvale
