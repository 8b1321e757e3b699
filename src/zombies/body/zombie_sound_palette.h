#pragma once

#include <string>
#include <vector>

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

namespace Orvale {}  // namespace Orvale

namespace engine {
class MixerGroup;
class SoundClip;
class SoundSource;
}  // namespace engine

namespace Orvale {

// The sounds that are a boss's own, each played on the first free channel.
class ZombieSoundPalette : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The channel; -1 for none. A loop that plays already is not begun again, unless it is forced.
    int Playsound(const std::string& name, engine::Vec3 position, float pitch, bool loop, float fadeDuration,
                  float volume, int priority, bool forcePlay, float delay = 0);
    void StopSound(const std::string& name, float fadeDuration);
    void StopSound(int channel, float fadeDuration);

private:
    struct Channel {
        engine::Ref<engine::SoundSource> source;
        std::string name;  // empty while it fades out
        engine::Tween fade;
    };
    int FreeChannel();

    std::vector<engine::Ref<engine::SoundClip>> audioClips;
    engine::Ref<engine::MixerGroup> mixerGroup;
    std::vector<Channel> channels;
};

class ZombieRipperSound final : public ZombieSoundPalette {
    DESCRIBED(ZombieSoundPalette)
};

}  // namespace Orvale
