#pragma once

#include "config/effect_id.h"
#include "engine/scene/component.h"

namespace Orvale {

// Lets clips and buttons play a sound.
class SoundTrigger : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlaySound();

private:
    EffectID effectID = EffectID::None;
};

}  // namespace Orvale
