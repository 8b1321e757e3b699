#include "engine/data/wall_clock.h"

#include <chrono>

#include "engine/core/per_run.h"

namespace engine {

namespace {

constexpr std::chrono::nanoseconds kTick(100);

// The time since the first call in this process.
TimeSpan SinceProcessStart() {
    static const auto start = std::chrono::steady_clock::now();
    return TimeSpan((std::chrono::steady_clock::now() - start) / kTick);
}

struct ClockState {
    bool isSet = false;
    // What the two clocks show while the wall clock is set.
    DateTime utc;
    TimeSpan monotonic;
    // While the wall clock is not set, the monotonic clock shows SinceProcessStart() + offset. The sum is
    // 0 at the first use in a run.
    TimeSpan offset = -SinceProcessStart();
};

PerRun<ClockState> clocks;

TimeSpan MonotonicNow() { return clocks->isSet ? clocks->monotonic : clocks->offset + SinceProcessStart(); }

}  // namespace

DateTime WallClock::Now() { return UtcNow().ToLocal(); }

DateTime WallClock::UtcNow() {
    if (clocks->isSet) return clocks->utc;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(1970, 1, 1, 0, 0, 0, TimeKind::Utc) + TimeSpan(sinceEpoch / kTick);
}

void WallClock::Set(const DateTime& now) {
    *clocks = {.isSet = true, .utc = now.ToUtc(), .monotonic = MonotonicNow()};
}

void WallClock::Advance(TimeSpan time) {
    if (!clocks->isSet) Set(UtcNow());
    clocks->utc = clocks->utc + time;
    clocks->monotonic = clocks->monotonic + time;
}

void WallClock::FollowSystem() {
    // The monotonic clock goes on from what it shows.
    *clocks = {.offset = MonotonicNow() - SinceProcessStart()};
}

bool WallClock::IsSet() { return clocks->isSet; }

double MonotonicClock::Seconds() { return MonotonicNow().TotalSeconds(); }

double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace engine
