#pragma once

#include "engine/scene/component.h"

namespace engine {
class SoundSource;
}

namespace Orvale {

// The looping sound of a flying thing. It mixes two clips: one for a thing near the player, and another one
// for a thing far away. The pitch follows the game's speed, so the sound is deeper in slow motion.
class NearFarSound : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();
    void Stop();

private:
    void OnFrame() override;

    engine::Ref<engine::SoundSource> nearby, farAway;
    float distance = 20;  // metres from the player from which on only `farAway` is heard
    float volume = 1;
};

}  // namespace Orvale
