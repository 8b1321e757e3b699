#pragma once

#include <vector>

#include "engine/audio/sound_source.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

enum class EffectID : int;

// What the lightning gun sounds like: one loop of its own, and one for each enemy that it strikes.
class BrokenThorSound {
public:
    explicit BrokenThorSound(engine::SceneObject& model);

    void PlaySound(EffectID id);
    void PlaySoundLoop(EffectID id);
    void PlaySoundIdle();
    void StopSound();
    void PauseGunSound();
    void UnpauseSound();

    void HitZombie(ZombieBase& zombie, bool isFocused);
    void Update();  // ends the loops of those who are no longer struck

private:
    struct Struck {
        ZombieHandle zombie;
        engine::Ref<engine::SoundSource> source;
        float until;
    };
    engine::Ref<engine::SoundSource> FreeSource();

    engine::Ref<engine::SceneObject> hitSourceRoot;
    engine::Ref<engine::SoundSource> gunAudioSource;
    bool isIdleSound = false;                                      // a loop is on
    std::vector<engine::Ref<engine::SoundSource>> hitAudioSource;  // the free ones
    std::vector<Struck> playedSound;
};

}  // namespace Orvale
