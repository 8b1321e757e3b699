#pragma once

#include "engine/audio/sound_source.h"

namespace Orvale {

// Keeps a sound of the scene silent while the player has switched the sound effects off.
class SoundFxController : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::SoundSource> audioSource;  // if the data names none, the source on the same object
};

}  // namespace Orvale
