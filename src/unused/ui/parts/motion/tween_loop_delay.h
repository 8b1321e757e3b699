#pragma once

#include "ui/parts/my_tween.h"

namespace Orvale {

// Changes nothing: a timer for whoever listens to a tween's end.
class TweenCallFunction : public MyTween {
    DESCRIBED(MyTween)
public:
    static engine::Ref<TweenCallFunction> Begin(engine::SceneObject& object, float duration);
    engine::Vec3 position() const { return Object().LocalPosition(); }
    void SetLocalPosition(engine::Vec3 next) { Object().SetLocalPosition(next); }

private:
    void Apply(float) override {}
};

// Plays a tween back and forth, with its delay between the passes.
class TweenLoopDelay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void TweenDone();

private:
    void OnCreate() override { tween->finished.Add(this, &TweenLoopDelay::TweenDone); }

    engine::Ref<MyTween> tween;
    bool isRevert = false;
};

}  // namespace Orvale
