#pragma once

#include "engine/core/describe.h"

namespace Orvale {

// The time in which the player can stop a boss's blow, by breaking all open parts. The boss slows down, stays
// slow, and speeds up again. Then the blow lands.
class ChargingWindow {
public:
    struct Course {
        DESCRIBED_RECORD()
        float delay = 0.5f;                               // seconds at full speed before the window opens
        float slowSpeed = 0.1f;                           // clip speed during `hold`; 1 is full speed
        float slowDown = 0.5f, hold = 2, speedUp = 0.5f;  // seconds of the three parts
    };
    enum class Moment { None, Opens, Passes };  // Passes: the boss is at full speed again

    void Begin(const Course& next) {
        course = next;
        time = 0;
        isRunning = true;
    }
    void End() { isRunning = false; }
    Moment Update(float seconds);  // tells what has happened in these seconds

    bool IsRunning() const { return isRunning; }
    bool IsOpen() const;  // from the end of the delay until the boss is at full speed again
    float Speed() const;  // how fast the boss's clip must play now

private:
    Course course;
    float time = 0;  // seconds since Begin
    bool isRunning = false;
};

}  // namespace Orvale
