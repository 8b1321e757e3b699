#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"
#include "engine/data/date_time.h"

namespace Orvale {

// An event, and when it takes place. The game has no server that could tell these dates, so they are in this
// table. docs/events.md explains how to add an event.
struct ConfigEventCalendarRecord {
    DESCRIBED_RECORD()
    std::string eventType;  // the name of an EventID
    std::string eventName;  // without a number: the game calls the occurrences "Name_1", "Name_2"
    std::string firstDay;   // when the event takes place for the first time: "2025-01-06"
    float lengthDays = 0;
    float everyDays = 0;  // the days from one start of the event to the next; 0 if it takes place only once
    // True for passes, because their seasons are counted from the very first start. The game then gets this
    // start, and not that of the present season.
    bool keepsFirstDay = false;
    std::string useBundle;  // the bundle with the rewards and, after "|", the bundle that announces the event
    std::string excludeVersion;  // versions of the game that do not get the event, joined by "|"
    // "1" to "3": which of its three forms the event Outbreak has. Empty for other events.
    std::string eventForm;
    std::string eventTheme;  // the theme of the Outbreak; empty for an event without a theme

    engine::DateTime FirstDay;  // `firstDay` in UTC
    void ParseData();
};

class ConfigEventCalendar : public VAzaveziru::GConfigDataTable<ConfigEventCalendarRecord> {
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
