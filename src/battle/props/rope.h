#pragma once

#include "engine/physics/rigid_body.h"
#include "engine/scene/component.h"

namespace Orvale {

// A rope or chain. The children of its object are the links. Each has a rigid body and a joint.
class Rope : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // For people who build a map: lines the links up and joins each to the next.
    void CreateJoint();

    engine::Ref<engine::RigidBody> Head;  // the link that is called "Head"

private:
    void OnSceneStart() override;

    float d = 1;  // metres from one link to the next
};

}  // namespace Orvale
