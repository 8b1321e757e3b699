#include "ui/parts/my_tween.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(MyTween, playType, animationCurve, Duration, Delay, IgnoreTimeScale, tweenGroup, ResetToBeginning,
         SkipDelay)
DESCRIBE(MyTweenAnchoredPosition, Rect, From, To)
DESCRIBE(MyTweenColor, Graphic, From, To)
DESCRIBE(MyTweenScale, From, To)

void MyTween::ResetToBeginning() {
    Apply(0);
    Play(/*forward=*/true);
}

void MyTween::RestartGroup(const engine::SceneObject& top, int group) {
    for (const auto& tween : OfGroup(top, group)) tween->ResetToBeginning();
}

void MyTween::SkipDelay() {
    if (myState == MyState::Delay) counter = 0;
}

void MyTween::Play(bool forward) {
    isForward = forward;
    counter = std::max(Delay, 0.0f);
    myState = Delay > 0 ? MyState::Delay : MyState::Playing;
}

// When a pass is over, PlayType decides: the tween ends, begins anew, or goes back.
void MyTween::OnFrame() {
    const float passed = IgnoreTimeScale ? engine::Time::UnscaledDelta() : engine::Time::Delta();
    if (myState == MyState::Delay) {
        counter = std::max(counter - passed, 0.0f);
        if (counter == 0) myState = MyState::Playing;
        return;
    }
    if (myState == MyState::None) return;
    counter += passed;
    if (counter >= Duration) {
        if (playType == PlayType::Once)
            myState = MyState::None;
        else
            counter = 0;
        if (playType == PlayType::PingPong) isForward = !isForward;
    }
    const float played = Duration > 0 ? counter / Duration : 1;
    Apply(engine::Clamp01(animationCurve.At(isForward ? played : 1 - played)));
    if (myState == MyState::None) finished();
}

}  // namespace Orvale
