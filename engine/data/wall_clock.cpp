#include "engine/data/wall_clock.h"

#include <chrono>

#include "engine/core/per_run.h"

namespace engine {

namespace {

TimeSpan SinceProgramStart() {
    static const auto start = std::chrono::steady_clock::now();
    return TimeSpan((std::chrono::steady_clock::now() - start) / std::chrono::nanoseconds(100));
}

struct ClockState {
    bool isSet = false;
    DateTime utc;  // both while it is set
    TimeSpan monotonic;
    TimeSpan offset = -SinceProgramStart();  // else: what to add to the time since the program's start
};

PerRun<ClockState> clocks;

TimeSpan MonotonicNow() { return clocks->isSet ? clocks->monotonic : clocks->offset + SinceProgramStart(); }

}  // namespace

DateTime WallClock::Now() { return UtcNow().ToLocal(); }

DateTime WallClock::UtcNow() {
    if (clocks->isSet) return clocks->utc;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(1970, 1, 1, 0, 0, 0, TimeKind::Utc) +
           TimeSpan(sinceEpoch / std::chrono::nanoseconds(100));
}

void WallClock::Set(const DateTime& now) {
    *clocks = {.isSet = true, .utc = now.ToUtc(), .monotonic = MonotonicNow()};
}

void WallClock::Advance(TimeSpan time) {
    if (!clocks->isSet) Set(UtcNow());
    clocks->utc = clocks->utc + time;
    clocks->monotonic = clocks->monotonic + time;
}

void WallClock::FollowSystem() { *clocks = {.offset = MonotonicNow() - SinceProgramStart()}; }

bool WallClock::IsSet() { return clocks->isSet; }

double MonotonicClock::Seconds() { return MonotonicNow().TotalSeconds(); }

double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace engine
