#include "engine/core/ease.h"

#include <algorithm>
#include <cmath>

#include "engine/math/numbers.h"

namespace engine {

namespace {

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
            return t <= 0 || t >= 1 ? t
                                    : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
        case Ease::InBack:
            return t * t * (2.70158f * t - 1.70158f);
        default: {  // InBounce: a ball that falls, seen backwards
            float u = 1 - t;
            if (u < 1 / 2.75f) return 1 - 7.5625f * u * u;
            const float middle = u < 2 / 2.75f ? 1.5f : u < 2.5f / 2.75f ? 2.25f : 2.625f;
            const float height = u < 2 / 2.75f ? 0.75f : u < 2.5f / 2.75f ? 0.9375f : 0.984375f;
            u -= middle / 2.75f;
            return 1 - (7.5625f * u * u + height);
        }
    }
}

}  // namespace

float Flashed(Ease ease, float t, float strokes, float fading) {
    constexpr Ease kStrokes[] = {Ease::Linear, Ease::InQuad, Ease::OutQuad, Ease::InOutQuad};
    const float within = std::fmod(t * strokes, 2.0f);
    const float value =
        Eased(kStrokes[std::clamp(Index(ease) - Index(Ease::Flash), 0, 3)], within > 1 ? 2 - within : within);
    const float last = std::fmod(strokes, 2.0f) == 1 ? 1.0f : 0.0f;
    if (fading >= 0) return LerpUnclamped(value, last, fading * t);
    return value * (1 + fading * (1 - t));
}

float Eased(Ease ease, float t) {
    if (ease >= Ease::Flash) return Flashed(ease, t, 2);
    if (ease == Ease::Linear) return t;
    // From InSine on they come in threes: in, out, and both. The others are made of "in".
    const int variant = (Index(ease) - Index(Ease::InSine)) % 3;
    const auto in = static_cast<Ease>(Index(ease) - variant);
    switch (variant) {
        case 0:
            return EaseIn(in, t);
        case 1:
            return 1 - EaseIn(in, 1 - t);
        default:
            return t < 0.5f ? EaseIn(in, t * 2) / 2 : 1 - EaseIn(in, 2 - t * 2) / 2;
    }
}

}  // namespace engine
