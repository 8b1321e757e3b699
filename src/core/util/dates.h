#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/date_time.h"

// What day it is, how long ago something was, and the times that the settings store keeps.
namespace Orvale::DUtil {

std::string GetTimePassed(const engine::DateTime& date);  // "Today", "Yesterday", "3 days ago", "5/31/2024"

std::int64_t GetUnixTimeStamp();  // seconds since 1970, UTC

// Counters that saved values are compared with: from 2011 to now on the local clock.
std::int64_t GetNumberOfMiliSecondsFromMilestone();
std::int64_t GetNumberOfSecondsFromMilestone();
std::int64_t GetNumberOfMinutesFromMilestone();
int GetNumberOfDayFromMilestone();  // the same for a whole day, and higher on the next; not always by one
int GetNumberOfDayFromMilestone(int dayOfYear);
int GetNumberOfDayFromMilestoneFMaster(const engine::DateTime& serverTime);  // -1 while there is none

int DiffMonth(const engine::DateTime& a, const engine::DateTime& b);  // by the calendar, whatever the day

int GetToday();  // 1224 on the 24th of December
bool CanShowAdsToday(int skipDate);

// A time that the settings store keeps as a text: of ticks, or of an older form.
std::optional<engine::DateTime> LoadDateTimeInTick_Nullable(std::string_view key);
// Now, when there is none.
engine::DateTime LoadDateTimeInTick(std::string_view key, bool isUtc);
engine::DateTime TickStringToDateTime(std::string_view text, bool isUtc);

}  // namespace Orvale::DUtil
