#include "engine/core/ease.h"

#include <algorithm>
#include <cmath>

#include "engine/math/numbers.h"

namespace engine {

namespace {

// A ball falls from 0 to the ground at 1, and bounces three times, each time lower.
float FallAndBounce(float t) {
    constexpr float kScale = 2.75f;      // makes everything last from 0 to 1
    constexpr float kGravity = 7.5625f;  // kScale squared
    // The ball is highest at the time `middle` (before scaling), and is at `top` then.
    const auto bounce = [t](float middle, float top) {
        const float fromMiddle = t - middle / kScale;
        return kGravity * fromMiddle * fromMiddle + top;
    };
    if (t < 1 / kScale) return kGravity * t * t;
    if (t < 2 / kScale) return bounce(1.5f, 0.75f);
    if (t < 2.5f / kScale) return bounce(2.25f, 0.9375f);
    return bounce(2.625f, 0.984375f);
}

// The curves that start slowly. Eased makes all others from them.
float EaseIn(Ease in, float t) {
    switch (in) {
        case Ease::InSine:
            return 1 - std::cos(t * kPi / 2);
        case Ease::InQuad:
            return t * t;
        case Ease::InCubic:
            return t * t * t;
        case Ease::InQuart:
            return t * t * t * t;
        case Ease::InQuint:
            return t * t * t * t * t;
        case Ease::InExpo:
            return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case Ease::InCirc:
            return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case Ease::InElastic:
            if (t <= 0 || t >= 1) return t;
            // Swings that become stronger. Each takes 0.3 of the time. With 1.075, which is a quarter of a
            // swing after the end, the result is 1 at the end.
            return -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
        case Ease::InBack:  // first goes back by a tenth of the way
            return t * t * (2.70158f * t - 1.70158f);
        default:  // InBounce: a ball that falls and bounces, played backwards
            return 1 - FallAndBounce(1 - t);
    }
}

}  // namespace

float Flashed(Ease ease, float t, float strokes, float fading) {
    // The ease of a single stroke for Flash, InFlash, OutFlash and InOutFlash.
    constexpr Ease kStrokes[] = {Ease::Linear, Ease::InQuad, Ease::OutQuad, Ease::InOutQuad};
    const Ease stroke = kStrokes[std::clamp(Index(ease) - Index(Ease::Flash), 0, 3)];
    const float thereAndBack = std::fmod(t * strokes, 2.0f);  // from 0 to 1 on the way there, then to 2
    const float value = Eased(stroke, thereAndBack > 1 ? 2 - thereAndBack : thereAndBack);
    // Where the last stroke ends.
    const float end = std::fmod(strokes, 2.0f) == 1 ? 1.0f : 0.0f;
    if (fading >= 0) return LerpUnclamped(value, end, fading * t);
    return value * (1 + fading * (1 - t));
}

float Eased(Ease ease, float t) {
    if (ease >= Ease::Flash) return Flashed(ease, t, /*strokes=*/2);
    if (ease == Ease::Linear) return t;
    // From InSine on, each kind has three values: In, Out and InOut.
    const int variant = (Index(ease) - Index(Ease::InSine)) % 3;
    const auto in = static_cast<Ease>(Index(ease) - variant);
    switch (variant) {
        case 0:  // In
            return EaseIn(in, t);
        case 1:  // Out
            return 1 - EaseIn(in, 1 - t);
        default:  // InOut
            return t < 0.5f ? EaseIn(in, t * 2) / 2 : 1 - EaseIn(in, 2 - t * 2) / 2;
    }
}

}  // namespace engine
