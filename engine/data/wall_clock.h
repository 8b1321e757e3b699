#pragma once

#include "engine/data/date_time.h"

namespace engine {

// The date and time of day. This clock follows the system's until Set is called. From then on only Advance
// moves it. Tests and runs without a screen use it like that.
class WallClock {
public:
    static DateTime Now();  // local
    static DateTime UtcNow();

    static void Set(const DateTime& now);
    static void Advance(TimeSpan time);
    static void FollowSystem();
    static bool IsSet();
};

// The seconds since this clock was first used in the run. It doesn't jump when the wall clock is set. While
// only Advance moves the wall clock, the same is true for this one.
class MonotonicClock {
public:
    static double Seconds();
};

// Seconds that have really passed on this machine, whatever the two clocks above show. Only the difference
// between two calls has a meaning.
double SteadySeconds();

}  // namespace engine
