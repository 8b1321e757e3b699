#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"

namespace Orvale {

// One run of the short-time event: when it is, and what it looks like.
struct ConfigEventShortTimeFirstRecord {
    DESCRIBED_RECORD()
    std::string EventName;  // empty: no event
    int EventForm = 0;      // 1 has free spins, 2 a wheel, 3 a spin machine
    engine::DateTime EventStartTimeStamp, EventEndTimeStamp;
    std::string BundleConfigName;
    bool Is4D = false;  // four days long
    std::string Theme;
};

}  // namespace Orvale
