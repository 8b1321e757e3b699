#pragma once

#include <string>
#include <vector>

#include "effects/sound_palette.h"

namespace Orvale {

// Plays the sounds that only one kind of enemy has. For this, the component adds a SoundPalette to the
// enemy's object.
class ZombieSoundPalette : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `name` is the name or path of a clip. Gives the number of the channel that plays it, or -1 if none
    // does. If the clip already plays as a loop, it only starts again with `forcePlay`. `priority` is
    // ignored.
    int Playsound(const std::string& name, engine::Vec3 position, float pitch, bool loop, float fadeDuration,
                  float volume, int priority, bool forcePlay, float delay = 0);
    void StopSound(const std::string& name, float fadeDuration);
    void StopSound(int channel, float fadeDuration);

private:
    void OnCreate() override;

    std::vector<engine::Ref<engine::SoundClip>> audioClips;
    engine::Ref<engine::MixerGroup> mixerGroup;
    engine::Ref<SoundPalette> soundPalette;
};

// All rippers share one such palette (ZombieRipperBase).
class ZombieRipperSound final : public ZombieSoundPalette {
    DESCRIBED(ZombieSoundPalette)
};

}  // namespace Orvale
