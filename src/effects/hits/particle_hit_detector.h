#pragma once

#include "engine/render/particle_system.h"

namespace Orvale {

// Leaves blood stains on the ground where drops of a particle effect come down. The least time and the least
// distance between two stains apply to the stains of all effects together. In countries where gore is not
// allowed, there are no stains.
class ParticleHitDetector : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::ParticleSystem> hitParticle;  // if the data names none, the system on the same object
    float minTimeBetweenEffects = 0.1f;               // seconds
    float minDistanceBetweenEffects = 0.3f;           // metres
    float probabilityToSpawnBlood = 1;                // from 0 for no stains to 1 for a stain of each drop
    bool isGreen = false;                             // the colour of the stains
};

}  // namespace Orvale
