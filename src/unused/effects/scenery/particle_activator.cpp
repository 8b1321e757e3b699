/*
 * Keeps the time of the next play in currentTime and starts the particle system in the first frame
 * that reaches it.
 */
#include "unused/effects/scenery/particle_activator.h"

#include "engine/core/time.h"
#include "engine/render/particle_system.h"

namespace Orvale {

using engine::ParticleSystem, engine::Time;

DESCRIBE(ParticleActivator, intervalMin, intervalMax)

void ParticleActivator::OnSceneStart() {
    chance = engine::RandomSource(Id());
    currentTime = Time::Now() + chance.Range(intervalMin, intervalMax);
}

void ParticleActivator::OnFrame() {
    if (Time::Now() < currentTime) return;
    Get<ParticleSystem>()->Play();
    // Counts on from the time that was due, not from now, so late frames do not add up; after a
    // long stall it plays once a frame until it has caught up.
    currentTime += chance.Range(intervalMin, intervalMax);
}

}  // namespace Orvale
