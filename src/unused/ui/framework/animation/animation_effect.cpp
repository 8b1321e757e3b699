/*
 * Supplies functions that turn a share of time into a value, and runs sets of numbers with them.
 * Play and Stop put the tracks back to a starting value; Update must then be called each frame,
 * and moves them by unscaled time until all have finished. The id of a track is its index in the
 * list, so ids given out before ClearAllAnimation no longer hold after it.
 */
#include "unused/ui/framework/animation/animation_effect.h"

#include <algorithm>
#include <cmath>

#include "engine/core/ease.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"

namespace PimLibs::UI::Animation {

namespace {

template <class Shape>
IFunctionAnimation Shaped(Shape shape) {
    // The shape may leave the range from 0 to 1: from 100 to 200, a share of 1.1 gives 210.
    return [shape](float start, float end, float t) { return start + (end - start) * shape(t); };
}

// Starts at 2 to the power of -10, about 0.001, and reaches exactly 1.
float ExpoIn(float t) { return std::exp2(10 * (t - 1)); }
float WideBackIn(float t) {
    constexpr float kOvershoot = 1.70158f * 1.525f;
    // Negative until t is about 0.72, which gives the pull backwards before the move.
    return t * t * ((kOvershoot + 1) * t - kOvershoot);
}
template <auto in>
float InAndOut(float t) {
    // The first half is `in` at double speed and half height, the second its mirror image: at 0.75
    // this is 1 - in(0.5) / 2.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}
float Springy(float t) {
    const float c = engine::Clamp01(t);
    return (std::sin(engine::kPi * c * (0.2f + 2.5f * c * c * c)) * std::pow(1 - c, 2.2f) + c) *
           (1 + 1.2f * (1 - c));
}

}  // namespace

// Most are the engine's ease of the same name.
IFunctionAnimation EasingFunction::GetEasingFunction(Ease ease) {
    switch (ease) {
        case Ease::Linear:
            return Shaped([](float t) { return engine::Clamp01(t); });
        case Ease::Spring:
            return Shaped(Springy);
        case Ease::EaseInExpo:
            return Shaped(ExpoIn);
        case Ease::EaseOutExpo:
            return Shaped([](float t) { return 1 - ExpoIn(1 - t); });
        case Ease::EaseInOutExpo:
            return Shaped(InAndOut<ExpoIn>);
        case Ease::EaseInOutBack:
            return Shaped(InAndOut<WideBackIn>);
        default:
            // Cutting four letters turns EaseInQuad into InQuad. Names without that prefix, Linear
            // and Spring, must therefore have cases of their own above.
            const std::string_view name = DescribedEnum(ease).NameOf(engine::Index(ease));
            if (name.empty()) return nullptr;
            return Shaped([same = engine::ParseEnum<engine::Ease>(name.substr(4))](float t) {
                return engine::Eased(same, t);
            });
    }
}

IFunctionAnimation CurveFunctionAnimation(engine::Curve curve) {
    return Shaped([curve = std::move(curve)](float t) { return curve.At(t); });
}

IFunctionAnimation SinFunctionAnimation() {
    return Shaped([](float t) { return std::sin(engine::kPi * t); });
}

int AnimationEffect::AddValueAnimation(float from, float to, Timing timing) {
    valueAnimation.push_back({from, to, std::move(timing), from});
    return static_cast<int>(valueAnimation.size()) - 1;
}

void AnimationEffect::Play(bool inverse, bool loop) {
    isPlaying = true;
    isInverse = inverse;
    isLoop = loop;
    ResetAnimation();
}

void AnimationEffect::Stop() {
    // The direction is cleared before the reset, so the tracks return to ValueFrom even after an
    // inverse run.
    isPlaying = isInverse = false;
    ResetAnimation();
}

void AnimationEffect::ResetAnimation() {
    for (ValueAnimation& track : valueAnimation) {
        track.Time = 0;
        track.IsFinishAnim = false;
        track.Value = isInverse ? track.ValueTo : track.ValueFrom;
    }
}

void AnimationEffect::Update() {
    if (!isPlaying) return;
    for (ValueAnimation& track : valueAnimation)
        if (!track.IsFinishAnim) Advance(track);
    // Without tracks this holds at once, and the first Update ends the play.
    isPlaying = !std::ranges::all_of(valueAnimation, &ValueAnimation::IsFinishAnim);
}

void AnimationEffect::Advance(ValueAnimation& track) const {
    const Timing& timing = track.timing;
    track.Time += engine::Time::UnscaledDelta();
    // With a delay of 0.2 and a duration of 0.4, the share at 0.3 seconds is 0.25, or 0.75 when
    // inverse. During the delay it is held at 0, and during endDelay at 1.
    const float t = timing.duration > 0 ? engine::Clamp01((track.Time - timing.delay) / timing.duration) : 0;
    track.Value = timing.function(track.ValueFrom, track.ValueTo, isInverse ? 1 - t : t);
    if (track.Time < timing.delay + timing.duration + timing.endDelay) return;
    // A looping track starts over after its own full length, delays included, and never counts as
    // finished.
    track.IsFinishAnim = !isLoop;
    if (isLoop) track.Time = 0;
}

}  // namespace PimLibs::UI::Animation
