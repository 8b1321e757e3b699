#pragma once

#include <vector>

#include "engine/render/particle_system.h"

namespace Orvale {

// On the blood of a kill-cam, which has no time to come by and by.
class EffectSlowMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();
    void UpdateSpeed(float speed);

private:
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
};

}  // namespace Orvale
