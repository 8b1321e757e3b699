#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"

namespace Orvale {

// One run of the Outbreak, which the code calls the short-time event: its time, its form and its content. The
// forms are explained in docs/events.md.
struct ConfigEventShortTimeFirstRecord {
    DESCRIBED_RECORD()
    std::string EventName;  // empty if there is no event
    int EventForm = 0;      // 1 has free spins, 2 a wheel for tickets, 3 tokens and a slot machine
    engine::DateTime EventStartTimeStamp, EventEndTimeStamp;
    std::string BundleConfigName;  // the bundle with the event's tables and pictures
    bool Is4D = false;             // whether the event lasts four days instead of two
    std::string Theme;             // chooses among the bundle's pictures; empty for the plain ones
};

}  // namespace Orvale
