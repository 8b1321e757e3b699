/*
 * Listens for births and deaths in the particle system on its object and plays the clip for that
 * event at a random pitch. Both handlers go through Sound, which stays silent without a clip or a
 * source, or when sound effects are switched off in the user data.
 */
#include "unused/effects/scenery/fireworks_particle_sound_system.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/render/particle_system.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

using engine::ParticleSystem;

DESCRIBE(FireworksParticleSoundSystem, audioSource, startSound, endSound, minPitch, maxPitch)

void FireworksParticleSoundSystem::OnSceneStart() {
    if (!audioSource) audioSource = Get<engine::SoundSource>();
    const auto particles = Get<ParticleSystem>();
    if (!particles) return engine::log::Error("[FireworksParticleSoundSystem] Missing ParticleSystem!");
    particles->born.Add(this, &FireworksParticleSoundSystem::OnBorn);
    particles->died.Add(this, &FireworksParticleSoundSystem::OnDied);
}

void FireworksParticleSoundSystem::Sound(const engine::Ref<engine::SoundClip>& clip) {
    // Without a hub there is no setting to ask, and the sound plays.
    if (!clip || !audioSource ||
        (GameHub::instance() && !GameHub::instance()->userData->isEnableSoundEffect()))
        return;
    // Negative limits count as 0. With limits of 0.5 and 1, a chance of 0.5 gives a pitch of 0.75.
    audioSource->SetPitch(engine::Lerp(std::max(minPitch, 0.0f), std::max(maxPitch, 0.0f), chance.Value()));
    audioSource->PlayOnce(clip);
}

}  // namespace Orvale
