#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Tells another object what its own bumps into: "MyOnCollisionEnter", with that one's name.
class CollisionForwardEvents : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnContactEnter(const engine::Contact& contact) override;

    engine::Ref<engine::SceneObject> Target;
};

}  // namespace Orvale
