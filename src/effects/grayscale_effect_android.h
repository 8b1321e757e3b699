#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// Turns the view of the camera on the same object grey, while this component is enabled. The player's rage
// and his slow motion use it, on all platforms.
class GrayscaleEffectAndroid : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SmoothTransition(float duration);  // fades to grey and back within `duration` real seconds

    float rampOffset = 0;  // the share of the colour that stays

private:
    void OnEnable() override { Show(1); }
    void OnSceneStart() override { Show(amount); }  // again, because `rampOffset` is set after OnEnable
    void OnDisable() override;
    void Show(float next);

    float amount = 1;  // from 0, full colour, to 1, grey
    engine::Tween transition;
};

}  // namespace Orvale
