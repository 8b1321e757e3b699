#pragma once

#include <vector>

#include "engine/audio/sound_source.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

enum class EffectID : int;

// The sounds of the lightning gun: one sound of the gun itself, and a loop for each enemy whom its rays
// strike.
class BrokenThorSound {
public:
    explicit BrokenThorSound(engine::SceneObject& model);

    void PlaySound(EffectID id);
    void PlaySoundLoop(EffectID id);
    void PlaySoundIdle();
    // These three also stop, pause and resume the loops of the enemies.
    void StopSound();
    void PauseGunSound();
    void UnpauseSound();

    // Called at each strike of a ray: starts the enemy's loop, or prolongs it. The loop is quiet
    // if the player does not fire (`isFocused` is false).
    void HitZombie(ZombieBase& zombie, bool isFocused);
    void Update();  // ends the loops of enemies whom no ray strikes any more

private:
    struct Struck {
        ZombieHandle zombie;
        engine::Ref<engine::SoundSource> source;
        float until;  // the game's time at which the loop ends, unless the enemy is struck again
    };
    engine::Ref<engine::SoundSource> FreeSource();

    engine::Ref<engine::SceneObject> hitSourceRoot;  // the gun's model, which carries all sources
    engine::Ref<engine::SoundSource> gunAudioSource;
    bool isIdleSound = false;  // whether the gun plays any loop, not only the idle one
    std::vector<engine::Ref<engine::SoundSource>> hitAudioSource;  // sources that play nothing now
    std::vector<Struck> playedSound;                               // the loops that play now
};

}  // namespace Orvale
