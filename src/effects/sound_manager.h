#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/audio/sound_source.h"

namespace Orvale {

// Plays the game's sounds, by the paths of their clips, unless the player has switched them off.
class SoundManager : public SingletonMono<SoundManager> {
    DESCRIBED(SingletonMono)
public:
    // Everywhere alike, after a delay in seconds. Gives the length of the clip, 0 when nothing was started.
    float PlayAudio2D(const std::string& filename, float delay = 0, float volume = 1, float addPitch = 0,
                      bool mute = false);

private:
    // The sources of one sound, used in turn: so many of it can be heard at once.
    struct Pool {
        engine::Ref<engine::SceneObject> container;
        std::vector<engine::Ref<engine::SoundSource>> sources;
        std::size_t next = 0;
    };

    void OnCreate() override { Object().Root().Persist(); }
    engine::SoundSource& GetFreeAudioSource(const std::string& name);

    std::map<std::string, Pool> pools;
};

}  // namespace Orvale
