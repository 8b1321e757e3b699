#include "skills/frame/pulses.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"

namespace Orvale {

using engine::Time;

Pulses::Pulses(float every, float seconds)
    : every(every), next(Time::Now() + every), end(Time::Now() + seconds) {
    if (every <= 0) engine::log::Error("a skill's pulses need some time between them");
}

bool Pulses::AreOver() const { return Time::Now() >= end; }

int Pulses::Due() {
    if (every <= 0) return 1;
    int due = 0;
    for (const float now = std::min(Time::Now(), end); next <= now; next += every) ++due;
    return due;
}

}  // namespace Orvale
