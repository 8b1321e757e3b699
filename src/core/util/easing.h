#pragma once

#include <cmath>

#include "engine/math/numbers.h"

// Easing functions for animations. "In" means that the movement begins slowly, and "Out" that it ends slowly.
// The functions with one argument turn the elapsed part of the time, `p`, into the part of the way. Both go
// from 0 to 1. The functions with four arguments give the animated value itself:
//     t  the elapsed time
//     b  the value at the beginning
//     c  how much the value changes until the end
//     d  how long the animation takes
namespace Orvale::DUtil {

inline float SineEaseIn(float p) { return std::sin((p - 1) * engine::kPi / 2) + 1; }
inline float SineEaseOut(float p) { return std::sin(p * engine::kPi / 2); }
inline float easeInCubic(float p) { return p * p * p; }
inline float ElasticEaseOut(float p) {  // swings about 1 before it stops there
    return std::sin(-13 * engine::kPi / 2 * (p + 1)) * std::exp2(-10 * p) + 1;
}
inline float easeInOutQuadPingPong(float p) {  // rises to 1 in the middle, and falls back to 0
    const float u = p < 0.5f ? 2 * p : 2 * (1 - p);
    return u < 0.5f ? 2 * u * u : -2 * u * u + 4 * u - 1;
}

inline float easeInQuad(float t, float b, float c, float d) { return c * (t / d) * (t / d) + b; }
inline float easeOutQuad(float t, float b, float c, float d) { return -c * (t / d) * (t / d - 2) + b; }
inline float easeInOutQuad(float t, float b, float c, float d) {
    const float u = t / (d / 2);
    return u < 1 ? c / 2 * u * u + b : -c / 2 * ((u - 1) * (u - 3) - 1) + b;
}
inline float easeOutInQuad(float t, float b, float c, float d) {  // slow in the middle
    const float u = t / (d / 2);
    return u < 1 ? -c / 2 * u * (u - 2) + b : c / 2 * ((u - 1) * (u - 1) + 1) + b;
}
inline float easeInCubic(float t, float b, float c, float d) { return c * easeInCubic(t / d) + b; }
inline float easeOutCubic(float t, float b, float c, float d) { return c * (easeInCubic(t / d - 1) + 1) + b; }
inline float easeInExpo(float t, float b, float c, float d) { return c * std::exp2(10 * (t / d - 1)) + b; }
// Changes the value by half of `c` until the middle, and then back again.
inline float easeInOutSinePingPong(float t, float b, float c, float d) {
    const float u = t < d / 2 ? t : d - t;
    return b - c / 2 * (std::cos(engine::kPi * u / d) - 1);
}

}  // namespace Orvale::DUtil
