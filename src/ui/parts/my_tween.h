#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/event.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/widget.h"

namespace Orvale {

// The base of components that a template uses for a simple animation: a value changes along a curve from
// `From` to `To`. The animation starts when the object is created.
class MyTween : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(PlayType, int, Once = 0, Loop = 1, PingPong = 2)

    void ResetToBeginning();             // also plays the tween again
    void Play(bool forward);             // starts after `Delay` seconds
    void Toggle() { Play(!isForward); }  // plays in the other direction
    void SkipDelay();
    bool IsPlaying() const { return myState != MyState::None; }
    engine::Event<> finished;  // never raised by loops, because they don't end

    // Older screens start all tweens with the same `tweenGroup` together. Returns those below an object,
    // without the inactive ones.
    template <class Kind = MyTween>
    static std::vector<engine::Ref<Kind>> OfGroup(const engine::SceneObject& top, int group) {
        auto tweens = top.GetAllBelow<Kind>();
        std::erase_if(tweens, [&](const auto& tween) { return tween->tweenGroup != group; });
        return tweens;
    }
    static void RestartGroup(const engine::SceneObject& top, int group);
    int tweenGroup = 0;

    PlayType playType = PlayType::Once;
    engine::Curve animationCurve = engine::Curve::Linear();
    float Duration = 1, Delay = 0;  // seconds
    bool IgnoreTimeScale = false;   // whether the tween runs in real time

protected:
    virtual void Apply(float blend) = 0;  // 0 is From, 1 is To

private:
    enum class MyState { None, Delay, Playing };

    void OnCreate() override { Play(/*forward=*/true); }
    void OnFrame() override;

    MyState myState = MyState::None;
    float counter = 0;  // seconds that are left of the delay, and then those that this pass has played
    bool isForward = true;
};

class MyTweenAnchoredPosition : public MyTween {
    DESCRIBED(MyTween)
public:
    engine::Ref<engine::Box> Rect;
    engine::Vec2 From, To;

private:
    void Apply(float blend) override { Rect->SetOffset(From + (To - From) * blend); }
};

class MyTweenColor : public MyTween {
    DESCRIBED(MyTween)
public:
    engine::Ref<engine::ColouredWidget> Graphic;
    engine::Colour From, To;

private:
    void Apply(float blend) override { Graphic->SetColour(From * (1 - blend) + To * blend); }
};

class MyTweenScale : public MyTween {
    DESCRIBED(MyTween)
public:
    engine::Vec3 From = engine::Vec3::One(), To = engine::Vec3::One();

private:
    void Apply(float blend) override { Object().SetLocalScale(From + (To - From) * blend); }
};

}  // namespace Orvale
