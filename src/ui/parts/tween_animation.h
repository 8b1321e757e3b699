#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// An animation that plays when its object appears: the object grows, slides in or becomes visible. It runs in
// real time. If the template of a screen lists it under "animations", it plays backwards when the screen
// hides.
class TweenAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayForward() { Play(kGone, kShown); }
    void PlayBackwards() { Play(kShown, kGone); }
    float Duration() const { return duration; }
    void SetDelay(float seconds) { delay = seconds; }
    void ResetToBeginning() { Show(kGone); }           // doesn't play the animation
    float Length() const { return delay + duration; }  // seconds

    bool autoPlay = true;  // if false, the animation waits for PlayForward

private:
    // The states of the object between which the animation plays: before it appears, and its usual state.
    static constexpr float kGone = 0, kShown = 1;

    void OnEnable() override;
    void Play(float from, float to);
    void Show(float share);  // from kGone to kShown

    float delay = 0, duration = 0.2f;  // seconds
    engine::Ease ease = engine::Ease::OutQuad;
    // The look before the object appears: its scale, how opaque it is, and how far it is from its usual
    // place.
    float fromScale = 1, fromAlpha = 1;
    engine::Vec2 fromOffset;
    engine::Vec2 shownOffset;  // how far the last frame has moved the object from its usual place
    engine::Tween tween;
};

}  // namespace Orvale
