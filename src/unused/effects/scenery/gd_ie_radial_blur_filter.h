#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Smears the picture of the camera on its object away from the middle, for as long as it is on.
class GD_IE_RadialBlurFilter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float SampleDist = 1, SampleStrength = 2.2f;

private:
    void OnLateFrame() override;
    void OnDisable() override;
};

}  // namespace Orvale
