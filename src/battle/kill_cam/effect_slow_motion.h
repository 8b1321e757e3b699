#pragma once

#include <vector>

#include "engine/render/particle_system.h"

namespace Orvale {

// Plays the blood effect of a kill-cam. The world nearly stands still there, so all particles come at once
// instead of one after the other.
class EffectSlowMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();
    void UpdateSpeed(float speed);  // the pace of the particles, as a factor of the time scale

private:
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
};

}  // namespace Orvale
