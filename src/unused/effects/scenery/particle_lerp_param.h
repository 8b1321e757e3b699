#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Turns the form that the particles on its object start in.
class ParticleLerpParam : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float rotationSpeed = 0;  // degrees a frame
};

}  // namespace Orvale
