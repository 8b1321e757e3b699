#pragma once

#include "engine/scene/component.h"
#include "terms/effect_id.h"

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
