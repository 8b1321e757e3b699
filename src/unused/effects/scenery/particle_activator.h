#pragma once

#include "engine/core/random.h"
#include "engine/scene/component.h"

namespace Orvale {

// Plays the particles on its object at random intervals.
class ParticleActivator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnFrame() override;

    float intervalMin = 1, intervalMax = 1, currentTime = 0;
    engine::RandomSource chance{0};
};

}  // namespace Orvale
