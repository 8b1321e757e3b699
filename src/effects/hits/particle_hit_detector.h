#pragma once

#include "engine/render/particle_system.h"

namespace Orvale {

// Stains the ground where drops of the particle effect beside it come down. All of them share how often and
// how near to each other.
class ParticleHitDetector : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::ParticleSystem> hitParticle;  // by default the one beside it
    float minTimeBetweenEffects = 0.1f, minDistanceBetweenEffects = 0.3f;
    float probabilityToSpawnBlood = 1;
    bool isGreen = false;
};

}  // namespace Orvale
