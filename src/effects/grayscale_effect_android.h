#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// Takes the colour out of what the camera beside it sees, while it is enabled.
class GrayscaleEffectAndroid : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SmoothTransition(float duration);  // to grey and back, in real seconds

    float rampOffset = 0;  // the share of the colour that stays

private:
    void OnEnable() override { Show(1); }
    void OnSceneStart() override { Show(amount); }
    void OnDisable() override;
    void Show(float next);

    float amount = 1;
    engine::Tween transition;
};

}  // namespace Orvale
