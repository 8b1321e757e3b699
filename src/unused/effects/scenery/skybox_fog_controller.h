#pragma once

#include <optional>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace Orvale {

// The nearer the fog ends, the more of the sky it hides.
class SkyboxFogController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ApplyTint();  // if its colour or blend has changed

private:
    void OnFrame() override;

    engine::Colour skyboxColor;
    int skyboxBlend = 50;  // per cent of the fog's colour in it
    engine::Curve distanceVsIntensityMapping = engine::Curve::Through({{0, 1}, {1000, 0}});
    float lastFogEndDistance = 0;
    std::optional<engine::Colour> lastSkyboxColor;
    int lastSkyboxTint = 0;
};

}  // namespace Orvale
