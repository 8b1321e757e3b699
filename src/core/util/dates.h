#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/date_time.h"

// Counters for days and seconds, texts for past times, and times that the settings store keeps.
namespace Orvale::DUtil {

// How long ago something was: "Today", "Yesterday", "3 days ago", and after that the date, "5/31/2024".
std::string GetTimePassed(const engine::DateTime& date);

std::int64_t GetUnixTimeStamp();  // seconds since 1970, UTC

// The time since the beginning of 2011, by the local clock. The game compares such numbers with saved ones.
std::int64_t GetNumberOfMiliSecondsFromMilestone();
std::int64_t GetNumberOfSecondsFromMilestone();
std::int64_t GetNumberOfMinutesFromMilestone();
// A number for the present day, or for another day of this year. Each past year counts as 365.24 days, so at
// New Year this number may stay the same or skip one.
int GetNumberOfDayFromMilestone();
int GetNumberOfDayFromMilestone(int dayOfYear);
// The exact number of days since the beginning of 2011, by the server's clock. The result is -1 for an empty
// `serverTime`, which means that no server has told the time yet.
int GetNumberOfDayFromMilestoneFMaster(const engine::DateTime& serverTime);

// How many months lie between two dates. The days don't count: from the 31st of May to the 1st of June is 1.
int DiffMonth(const engine::DateTime& a, const engine::DateTime& b);

int GetToday();  // month and day as one number: 1224 on the 24th of December
// Whether a popup with an offer may open by itself. `skipDate` is the day on which the player doesn't want to
// see the popup again, in the form of GetToday. A number below 1 means that he has chosen no such day.
bool CanShowAdsToday(int skipDate);

// Reads a time from the settings store. The store keeps times as a number of ticks. Older versions of the
// game stored dates, which can still be read.
std::optional<engine::DateTime> LoadDateTimeInTick_Nullable(std::string_view key);
// If there is no valid time, the next two give the present time: in UTC with `isUtc`, else the local time.
// TickStringToDateTime reads a text with a number of ticks, and no dates.
engine::DateTime LoadDateTimeInTick(std::string_view key, bool isUtc);
engine::DateTime TickStringToDateTime(std::string_view text, bool isUtc);

}  // namespace Orvale::DUtil
