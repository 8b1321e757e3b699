/*
 * Answers which event of the new players' schedule comes first, runs now, follows another or ends
 * last. Loading converts the text columns of the rows and then gathers the kinds of events that
 * occur. The lookups search the loaded rows on each call. Only the search for the running event
 * depends on the player, because it counts days from the moment when he unlocked the kind.
 */
#include "config/tables/liveops/config_event_live_ops_local.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/text/text.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"

namespace Orvale {

DESCRIBE(ConfigEventLiveOpsLocalRecord, EventName, EventNameDes, strEventType, DaysStart, DaysEnd,
         BundleTemplate, BundleIntro, strReplaceSkin)
DESCRIBE(ConfigEventLiveOpsExcludeOnLocal, ListEventNameExclude, ListEventTypeExclude)
CONFIG_TABLE(ConfigEventLiveOpsLocal)

void ConfigEventLiveOpsLocalRecord::ParseData() {
    EventType = engine::ParseEnum<EventID>(strEventType);
    RewardSkins = engine::Split(strReplaceSkin, "|");
}

void ConfigEventLiveOpsLocal::OnDataLoaded() {
    // This comes before the loop, which reads EventType: until a row is parsed, its kind is NONE.
    ParseRecords();
    // Without this, loading again would keep kinds that the new rows no longer contain.
    TotalEventType.clear();
    for (const Record* event : records)
        if (!IsOneOf(event->EventType, TotalEventType)) TotalEventType.push_back(event->EventType);
}

ConfigEventLiveOpsLocalRecord* ConfigEventLiveOpsLocal::GetConfigByEventName(std::string_view name) const {
    return FindFirst([&](const Record& event) { return event.EventName == name; });
}

ConfigEventLiveOpsLocalRecord* ConfigEventLiveOpsLocal::GetConfigFirstEvent(EventID kind) const {
    const auto events = FindAll([&](const Record& event) { return event.EventType == kind; });
    // The rows need not be sorted by start. If two events start on the same day, the earlier row
    // wins.
    return events.empty() ? nullptr : *std::ranges::min_element(events, {}, &Record::DaysStart);
}

ConfigEventLiveOpsLocalRecord* ConfigEventLiveOpsLocal::GetConfigCurEvent(EventID kind) const {
    // For each kind of live event, when it opened for the player.
    const auto& unlocked = EventLiveOpsController::Instance->DateUnlockELO();
    const auto since = unlocked.find(kind);
    // Without a time of unlocking there is no day to count from, so no event of this kind runs.
    if (since == unlocked.end()) return nullptr;
    const double days = (RealTimeController::Instance->Now() - since->second).TotalDays();
    return FindFirst([&](const Record& event) {
        // Both limits are exclusive. An event from day 2 to day 5 is found at 2.5 days, but not at
        // exactly 2 or 5.
        return event.EventType == kind && event.DaysStart < days && days < event.DaysEnd;
    });
}

ConfigEventLiveOpsLocalRecord* ConfigEventLiveOpsLocal::GetConfigNextEvent(const Record& event) const {
    return FindFirst([&](const Record& next) {
        // After an event that ends on day 5, one that starts on day 5 qualifies, but one that
        // starts on day 4 doesn't. The first match in table order wins, even if a later row starts
        // sooner.
        return next.EventType == event.EventType && next.DaysStart >= event.DaysEnd &&
               next.EventName != event.EventName;
    });
}

// The search begins with the first row, whatever its kind is.
ConfigEventLiveOpsLocalRecord* ConfigEventLiveOpsLocal::GetConfigFinalEvent(EventID kind) const {
    Record* last = records.empty() ? nullptr : records.front();
    for (Record* event : records)
        if (event->EventType == kind && event->DaysEnd > last->DaysEnd) last = event;
    return last;
}

}  // namespace Orvale
