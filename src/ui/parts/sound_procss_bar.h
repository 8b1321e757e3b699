#pragma once

#include "engine/scene/component.h"
#include "terms/effect_id.h"

namespace Orvale {

// Plays a clicking sound while the player moves the slider on this object, but not for each small step.
class SoundProcssBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnSliderChange() { checkSliding = true; }

private:
    void OnCreate() override;
    void OnFrame() override;

    float soundLenghtTime = 0.3f;  // seconds from the first move to the click
    EffectID soundName = EffectID::ClickNormal;
    bool checkSliding = false;  // whether the slider has moved since the last click
    float countTime = 0;        // seconds since that move
};

}  // namespace Orvale
