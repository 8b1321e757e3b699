#pragma once

#include "engine/core/describe.h"

namespace Orvale {

// The time before a blow in which it can be broken. The boss slows down, holds, and goes on at full speed:
// then the blow lands.
class ChargingWindow {
public:
    struct Course {
        DESCRIBED_RECORD()
        float delay = 0.5f;  // at full speed
        float slowSpeed = 0.1f;
        float slowDown = 0.5f, hold = 2, speedUp = 0.5f;  // seconds
    };
    enum class Moment { None, Opens, Passes };  // it passes when he is at full speed again

    void Begin(const Course& next) { course = next, time = 0, isRunning = true; }
    void End() { isRunning = false; }
    Moment Update(float seconds);

    bool IsRunning() const { return isRunning; }
    bool IsOpen() const;  // from its delay until it passes, as long as its rings are seen
    float Speed() const;  // of his clip

private:
    Course course;
    float time = 0;
    bool isRunning = false;
};

}  // namespace Orvale
