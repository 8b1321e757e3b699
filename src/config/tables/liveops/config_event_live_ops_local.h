#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/scene/asset.h"
#include "terms/event_id.h"

// The events that new players get without a server.
namespace Orvale {

struct ConfigEventLiveOpsLocalRecord {
    DESCRIBED_RECORD()
    std::string EventName;
    int EventNameDes = 0;  // text of its title
    std::string strEventType;
    float DaysStart = 0;  // after the day on which events of its kind were unlocked
    float DaysEnd = 0;
    std::string BundleTemplate;
    std::string BundleIntro;
    std::string strReplaceSkin;  // joined by "|"

    EventID EventType = EventID::NONE;
    std::vector<std::string> RewardSkins;
    void ParseData();
};

class ConfigEventLiveOpsLocal : public VAzaveziru::GConfigDataTable<ConfigEventLiveOpsLocalRecord> {
    using Record = ConfigEventLiveOpsLocalRecord;

public:
    Record* GetConfigByEventName(std::string_view name) const;
    Record* GetConfigFirstEvent(EventID kind) const;
    Record* GetConfigCurEvent(EventID kind) const;  // none before the kind is unlocked
    Record* GetConfigNextEvent(const Record& event) const;
    // The one that ends last; the table's first row, whatever its kind, where none ends later than that.
    Record* GetConfigFinalEvent(EventID kind) const;
    const std::vector<EventID>& GetEventIDs() const { return TotalEventType; }

    std::vector<EventID> TotalEventType;  // each kind once

private:
    void OnDataLoaded() override;
};

// Events of the server that are left out for players who have the events above.
class ConfigEventLiveOpsExcludeOnLocal : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::vector<std::string> ListEventNameExclude;
    std::vector<std::string> ListEventTypeExclude;  // only until the last of those is over
};

}  // namespace Orvale
