#pragma once

#include "engine/physics/rigid_body.h"
#include "engine/scene/component.h"

namespace Orvale {

// For trying out a bonnet: the space bar pushes it open.
class HumveeAddForce final : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    bool doneAddForce = false;
    engine::Ref<engine::RigidBody> rgBody;
};

}  // namespace Orvale
