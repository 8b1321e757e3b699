#pragma once

#include "engine/scene/component.h"

namespace engine {
class SoundSource;
}

namespace Orvale {

// The loop of something that flies about: one clip near the player, another one far from him, and both in
// between. Its pitch follows the game's speed.
class NearFarSound : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();
    void Stop();

private:
    void OnFrame() override;

    engine::Ref<engine::SoundSource> nearby, farAway;
    float distance = 20;  // metres from which on only the far one is heard
    float volume = 1;
};

}  // namespace Orvale
