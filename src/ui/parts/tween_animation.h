#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// Brings its object in whenever it is switched on, in real time: from a scale, from an offset or out of
// nothing. A screen's wrapper that lists it under "animations" plays it backwards when it hides.
class TweenAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayForward() { Play(0, 1); }
    void PlayBackwards() { Play(1, 0); }
    float Duration() const { return duration; }
    void SetDelay(float seconds) { delay = seconds; }
    void ResetToBeginning() { Show(0); }
    float Length() const { return delay + duration; }

    bool autoPlay = true;

private:
    void OnEnable() override;
    void Play(float from, float to);
    void Show(float share);

    float delay = 0, duration = 0.2f;
    engine::Ease ease = engine::Ease::OutQuad;
    float fromScale = 1, fromAlpha = 1;
    engine::Vec2 fromOffset;
    engine::Vec2 shownOffset;
    engine::Tween tween;
};

}  // namespace Orvale
