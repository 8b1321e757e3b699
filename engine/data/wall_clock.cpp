#include "engine/data/wall_clock.h"

#include <chrono>

namespace engine {

namespace {

struct Clocks {
    bool isSet = false;
    DateTime utc;        // while it is set
    TimeSpan monotonic;  // while it is set, else what to add to the system's
};

Clocks& SharedClocks() {
    static Clocks clocks;
    return clocks;
}

TimeSpan SystemMonotonic() {
    static const auto start = std::chrono::steady_clock::now();
    return TimeSpan((std::chrono::steady_clock::now() - start) / std::chrono::nanoseconds(100));
}

TimeSpan MonotonicNow() {
    const Clocks& clocks = SharedClocks();
    return clocks.isSet ? clocks.monotonic : clocks.monotonic + SystemMonotonic();
}

}  // namespace

DateTime WallClock::Now() { return UtcNow().ToLocal(); }

DateTime WallClock::UtcNow() {
    if (SharedClocks().isSet) return SharedClocks().utc;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(1970, 1, 1, 0, 0, 0, TimeKind::Utc) +
           TimeSpan(sinceEpoch / std::chrono::nanoseconds(100));
}

void WallClock::Set(const DateTime& now) { SharedClocks() = {true, now.ToUtc(), MonotonicNow()}; }

void WallClock::Advance(TimeSpan time) {
    if (!SharedClocks().isSet) Set(UtcNow());
    SharedClocks().utc = SharedClocks().utc + time;
    SharedClocks().monotonic = SharedClocks().monotonic + time;
}

void WallClock::FollowSystem() { SharedClocks() = {false, {}, MonotonicNow() - SystemMonotonic()}; }

double MonotonicClock::Seconds() { return MonotonicNow().TotalSeconds(); }

}  // namespace engine
