#pragma once

#include <string>
#include <vector>

#include "effects/sound_palette.h"

namespace Orvale {

// The sounds that are an enemy's own, on a palette beside it.
class ZombieSoundPalette : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // By a clip's name or path. Gives the channel, or -1. A loop that plays already is not begun again,
    // unless it is forced.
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

class ZombieRipperSound final : public ZombieSoundPalette {
    DESCRIBED(ZombieSoundPalette)
};

}  // namespace Orvale
