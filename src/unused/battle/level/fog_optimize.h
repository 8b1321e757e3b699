#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Weak devices go without the scene's fog.
class FogOptimize : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnDisable() override;

    bool isLow = false, cachedFog = false;
};

}  // namespace Orvale
