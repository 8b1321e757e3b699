#pragma once

#include <functional>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/enum_info.h"

namespace PimLibs::UI::Animation {

// The value between a start and an end at a share of the time.
using IFunctionAnimation = std::function<float(float start, float end, float t)>;

struct EasingFunction {
    DESCRIBED_NESTED_ENUM(Ease, int, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic,
                          EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint,
                          EaseOutQuint, EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine, EaseInExpo,
                          EaseOutExpo, EaseInOutExpo, EaseInCirc, EaseOutCirc, EaseInOutCirc, Linear, Spring,
                          EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack, EaseOutBack,
                          EaseInOutBack, EaseInElastic, EaseOutElastic, EaseInOutElastic)

    static IFunctionAnimation GetEasingFunction(Ease ease);  // none for a number that is no ease
};

inline IFunctionAnimation EasingFunctionAnimation(EasingFunction::Ease ease) {
    return EasingFunction::GetEasingFunction(ease);
}
IFunctionAnimation CurveFunctionAnimation(engine::Curve curve);
IFunctionAnimation SinFunctionAnimation();  // to the end and back

struct Timing {
    float duration = 0;
    IFunctionAnimation function;
    float delay = 0, endDelay = 0;  // before it moves, and after
};

// Numbers that move side by side.
class AnimationEffect {
public:
    int AddValueAnimation(float from, float to, Timing timing);  // gives its id
    float GetAnimationValue(int id) const { return valueAnimation.at(id).Value; }
    void ClearAllAnimation() { valueAnimation.clear(); }

    void Play(bool inverse, bool loop);
    void Stop();
    void Pause() { isPlaying = false; }
    void Resume() { isPlaying = true; }
    bool IsPlaying() const { return isPlaying; }
    void Update();
    void ResetAnimation();

private:
    struct ValueAnimation {
        float ValueFrom, ValueTo;
        Timing timing;
        float Value, Time = 0;
        bool IsFinishAnim = false;
    };
    void Advance(ValueAnimation& track) const;

    std::vector<ValueAnimation> valueAnimation;
    bool isPlaying = false, isLoop = false, isInverse = false;
};

}  // namespace PimLibs::UI::Animation
