#include "engine/core/ease.h"

#include <algorithm>
#include <cmath>

#include "engine/math/numbers.h"

namespace engine {

namespace {

// The kinds come in threes: in, out, and both. Only "in" is written out.
float EaseIn(int kind, float t) {
    switch (kind) {
        case 0:
            return 1 - std::cos(t * kPi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case 6:
            return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case 7:
            return t <= 0 || t >= 1 ? t
                                    : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
        case 8:
            return t * t * (2.70158f * t - 1.70158f);
        default: {  // a ball that falls, seen backwards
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
    if (fading >= 0) return LerpFree(value, last, fading * t);
    return value * (1 + fading * (1 - t));
}

float Eased(Ease ease, float t) {
    if (ease >= Ease::Flash) return Flashed(ease, t, 2);
    if (ease == Ease::Linear) return t;
    const int kind = (Index(ease) - 1) / 3;
    switch ((Index(ease) - 1) % 3) {
        case 0:
            return EaseIn(kind, t);
        case 1:
            return 1 - EaseIn(kind, 1 - t);
        default:
            return t < 0.5f ? EaseIn(kind, t * 2) / 2 : 1 - EaseIn(kind, 2 - t * 2) / 2;
    }
}

}  // namespace engine
