#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Is always where another object is.
class FollowTarget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> Target;

private:
    void OnPhysicsStep() override;
};

}  // namespace Orvale
