#pragma once

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"

namespace Orvale {

// Each particle of its object sounds as it is born and as it dies.
class FireworksParticleSoundSystem : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnBorn(engine::Vec3) { Sound(startSound); }
    void OnDied(engine::Vec3) { Sound(endSound); }
    void Sound(const engine::Ref<engine::SoundClip>& clip);

    engine::Ref<engine::SoundSource> audioSource;
    engine::Ref<engine::SoundClip> startSound, endSound;
    float minPitch = 0.5f, maxPitch = 1;
    engine::RandomSource chance{0};
};

}  // namespace Orvale
