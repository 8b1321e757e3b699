#pragma once

#include "engine/physics/rigid_body.h"
#include "engine/scene/component.h"

namespace Orvale {

// Its children are the links, each with a body and a joint.
class Rope : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CreateJoint();

    engine::Ref<engine::RigidBody> Head;

private:
    void OnSceneStart() override;

    float d = 1;  // from link to link
};

}  // namespace Orvale
