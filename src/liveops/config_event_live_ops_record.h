#pragma once

#include "engine/core/describe.h"
#include "terms/event_id.h"

namespace Orvale {

// One live-ops event: what it is, when it runs and where its content is. Made from the answers of the server
// or from the built-in schedule.
struct ConfigEventLiveOpsRecord {
    DESCRIBED_RECORD()
    std::string EventName;
    int EventNameDes = 0;  // text id of its title; 0 without one
    std::string strEventType;
    std::int64_t EventStartTimeStamp = 0;  // seconds since 1970, UTC
    std::int64_t EventEndTimeStamp = 0;    // the last second
    std::string BundleConfigName;
    std::string BundleIntro;

    EventID EventLiveOpsType = EventID::NONE;
    bool IsLocal = false;  // built in, for new players

    static constexpr std::int64_t kForever = 253'402'300'799;  // the last second of the year 9999
    bool IsEndless() const { return EventEndTimeStamp >= kForever; }
    bool IsActivated(std::int64_t realTimestampSec) const {
        return EventStartTimeStamp <= realTimestampSec && realTimestampSec <= EventEndTimeStamp;
    }
    bool IsPassed(std::int64_t realTimestampSec) const { return EventEndTimeStamp < realTimestampSec; }
};

}  // namespace Orvale
