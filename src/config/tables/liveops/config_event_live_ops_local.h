#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/scene/asset.h"
#include "terms/event_id.h"

// New players have a schedule of live events of their own, which begins when live events open for them. Later
// they get the events of the calendar (ConfigEventCalendar), like everybody else.
namespace Orvale {

// An event of the schedule for new players.
struct ConfigEventLiveOpsLocalRecord {
    DESCRIBED_RECORD()
    std::string EventName;
    int EventNameDes = 0;      // text id of the title
    std::string strEventType;  // the name of an EventID
    // When the event starts and ends, in days after the player has unlocked this kind of event.
    float DaysStart = 0;
    float DaysEnd = 0;
    std::string BundleTemplate;  // the bundle with the rewards
    std::string BundleIntro;     // the bundle that announces the event; empty if there is none
    std::string strReplaceSkin;  // skins joined by "|", see RewardSkins

    // ---- No columns: ParseData takes these from the columns above.
    EventID EventType = EventID::NONE;
    // These skins replace the first skins in the bundle, so that one bundle can serve several events.
    std::vector<std::string> RewardSkins;
    void ParseData();
};

class ConfigEventLiveOpsLocal : public VAzaveziru::GConfigDataTable<ConfigEventLiveOpsLocalRecord> {
    using Record = ConfigEventLiveOpsLocalRecord;

public:
    Record* GetConfigByEventName(std::string_view name) const;
    // These find an event of a kind. All except GetConfigFinalEvent return null if there is none.
    Record* GetConfigFirstEvent(EventID kind) const;
    Record* GetConfigCurEvent(EventID kind) const;          // the event that runs now
    Record* GetConfigNextEvent(const Record& event) const;  // the next event of the same kind
    // The event that ends last. Beware: if no event of this kind ends later than the first row of the table,
    // this returns the first row, even if that row is of another kind.
    Record* GetConfigFinalEvent(EventID kind) const;
    const std::vector<EventID>& GetEventIDs() const { return TotalEventType; }

    std::vector<EventID> TotalEventType;  // each kind once

private:
    void OnDataLoaded() override;
};

// Events of the calendar that players do not get.
class ConfigEventLiveOpsExcludeOnLocal : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // Names of events that are always left out, even for players without a schedule of their own.
    std::vector<std::string> ListEventNameExclude;
    // Kinds of events (names of EventID) that are left out until the player's own schedule is over.
    std::vector<std::string> ListEventTypeExclude;
};

}  // namespace Orvale
