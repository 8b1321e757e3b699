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
    static void Advance(TimeSpan time);  // also stops following the system
    static void FollowSystem();          // shows the system's time again
    static bool IsSet();                 // whether the clock has stopped following the system
};

// The seconds since this clock or the wall clock was first used in the run. This clock doesn't jump when
// WallClock::Set is called. But after that call, only WallClock::Advance moves both clocks.
class MonotonicClock {
public:
    static double Seconds();
};

// Seconds that have really passed on this machine, whatever the two clocks above show. Only the difference
// between two calls has a meaning.
double SteadySeconds();

}  // namespace engine
