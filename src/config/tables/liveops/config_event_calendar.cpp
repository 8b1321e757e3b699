/*
 * Reads the event calendar and turns the text of each first day into a UTC date.
 */
#include "config/tables/liveops/config_event_calendar.h"

namespace Orvale {

DESCRIBE(ConfigEventCalendarRecord, eventType, eventName, firstDay, lengthDays, everyDays, keepsFirstDay,
         useBundle, excludeVersion, eventForm, eventTheme)
CONFIG_TABLE(ConfigEventCalendar)

void ConfigEventCalendarRecord::ParseData() {
    const auto date = engine::DateTime::Parse(firstDay);
    // A text that can't be parsed stops with an error that quotes it, so FirstDay does not
    // silently keep its earlier value.
    if (!date) throw engine::Error("\"" + firstDay + "\" is not a date");
    FirstDay = date->WithKind(engine::TimeKind::Utc);
}

}  // namespace Orvale
