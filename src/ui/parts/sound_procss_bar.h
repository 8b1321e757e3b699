#pragma once

#include "engine/scene/component.h"
#include "terms/effect_id.h"

namespace Orvale {

// Lets a slider click while it is moved, but not at every bit of the way.
class SoundProcssBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnSliderChange() { checkSliding = true; }

private:
    void OnCreate() override;  // listens to the slider beside it
    void OnFrame() override;

    float soundLenghtTime = 0.3f;  // seconds from the first move to the click
    EffectID soundName = EffectID::ClickNormal;
    bool checkSliding = false;
    float countTime = 0;
};

}  // namespace Orvale
