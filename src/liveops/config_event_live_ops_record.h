#pragma once

#include "engine/core/describe.h"
#include "terms/event_id.h"

namespace Orvale {

// One live event, such as a wheel with prizes that runs for some days: its kind, when it runs, and which
// bundles (packages that the game downloads) hold its content. The events come from the server's answers, and
// from the schedule that the game itself has for new players.
struct ConfigEventLiveOpsRecord {
    DESCRIBED_RECORD()
    std::string EventName;     // the player's progress is saved under this name
    int EventNameDes = 0;      // the number of the text with the event's title; 0 if there is no title
    std::string strEventType;  // only part of saves; the game itself reads `EventLiveOpsType`
    std::int64_t EventStartTimeStamp = 0;  // seconds since 1970, UTC
    std::int64_t EventEndTimeStamp = 0;    // the last second in which the event runs
    std::string BundleConfigName;          // the bundle with the tables of prizes
    std::string BundleIntro;  // the bundle with the announcement of a lucky wheel; other kinds don't use it

    EventID EventLiveOpsType = EventID::NONE;  // the kind of event
    bool IsLocal = false;                      // true for events from the built-in schedule of new players

    static constexpr std::int64_t kForever = 253'402'300'799;  // the last second of the year 9999
    bool IsEndless() const { return EventEndTimeStamp >= kForever; }
    // Whether the event runs at this second of the trusted clock (RealTimeController).
    bool IsActivated(std::int64_t realTimestampSec) const {
        return EventStartTimeStamp <= realTimestampSec && realTimestampSec <= EventEndTimeStamp;
    }
    bool IsPassed(std::int64_t realTimestampSec) const { return EventEndTimeStamp < realTimestampSec; }
};

}  // namespace Orvale
