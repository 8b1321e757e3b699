#pragma once

#include <algorithm>

#include "engine/core/describe.h"

namespace Orvale {

// A time that runs out. At its very end it is neither cooling nor finished.
struct Cooldown {
    DESCRIBED_RECORD()

    Cooldown() = default;
    explicit Cooldown(float duration) : duration(duration) {}

    float elapse = 0;  // seconds since the last restart; goes on past the duration
    float duration = 0;

    float remain() const { return std::max(duration - elapse, 0.0f); }
    bool isCooling() const { return elapse < duration; }
    bool isFinished() const { return elapse > duration; }
    float progress() const { return duration > 0 ? engine::Clamp01(elapse / duration) : 1; }
    explicit operator bool() const { return isCooling(); }

    void Update(float deltaTime) { elapse += deltaTime; }
    void Restart() { elapse = 0; }
    void Restart(float newDuration) { *this = Cooldown(newDuration); }
    void End() { elapse = duration; }
};

}  // namespace Orvale
