/*
 * Adds rotationSpeed to the roll of the particles' source each frame and wraps it at 360, so that
 * 350 plus 20 becomes 10.
 */
#include "unused/effects/scenery/particle_lerp_param.h"

#include "engine/render/particle_system.h"

namespace Orvale {

using engine::ParticleSystem;

DESCRIBE(ParticleLerpParam, rotationSpeed)

void ParticleLerpParam::OnFrame() {
    ParticleSystem& particles = *Get<ParticleSystem>();
    particles.SetSourceRoll(engine::Repeat(particles.SourceRoll() + rotationSpeed, 360));
}

}  // namespace Orvale
