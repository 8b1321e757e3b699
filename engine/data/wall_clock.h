#pragma once

#include "engine/data/date_time.h"

namespace engine {

// The time of day. It follows the system's clock until it is set; from then on it stands still and moves only
// when it is told to, as in tests and without a screen.
class WallClock {
public:
    static DateTime Now();  // local
    static DateTime UtcNow();

    static void Set(const DateTime& now);
    static void Advance(TimeSpan time);
    static void FollowSystem();
    static bool IsSet();
};

// Seconds since its first use in this run. Never jumps, whatever the wall clock is set to; stands still and
// advances with a wall clock that was set.
class MonotonicClock {
public:
    static double Seconds();
};

// What really passes on this machine, whatever the game's own clocks do.
double SteadySeconds();

}  // namespace engine
