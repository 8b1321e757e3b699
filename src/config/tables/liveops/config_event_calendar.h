#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"
#include "engine/data/date_time.h"

namespace Orvale {

struct ConfigEventCalendarRecord {
    DESCRIBED_RECORD()
    std::string eventType;  // the name of an EventID
    std::string eventName;  // the third time it is called "Name_3"
    std::string firstDay;
    float lengthDays = 0;
    float everyDays = 0;         // 0: it comes once
    bool keepsFirstDay = false;  // each time it tells the very first start, from which its seasons count
    std::string useBundle;       // and after "|" the bundle that announces it
    std::string excludeVersion;
    std::string eventForm;
    std::string eventTheme;

    engine::DateTime FirstDay;  // UTC
    void ParseData();
};

// When events come, for a game without a server. docs/events.md tells how to add one.
class ConfigEventCalendar : public VAzaveziru::GConfigDataTable<ConfigEventCalendarRecord> {
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
