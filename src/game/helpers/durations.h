#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Writes the time that is left of something. An std::int64_t counts ticks of 100 ns and an int counts
// seconds. The exception is GetFormatClockFromSeconds, whose std::int64_t counts seconds.
namespace Orvale::DUtil {

std::string TimeToDayString(std::int64_t ticks);  // "01 : 02 : 03 : 04", which begins with the days

std::string TimeToStringFull(std::int64_t ticks);  // "02 : 03 : 04", or "1d 02:03:04" for a day and more
std::string TimeToStringFull(int seconds);

// "03 : 04", or "26 : 03 : 04" for an hour and more. If no time is left, "00 : 00 : 00".
std::string TimeToString(std::int64_t ticks);
std::string TimeToString(int seconds, std::string_view whenOver);  // `whenOver` if no second is left

std::string SecondToShortString(int seconds);  // "75 : 04": minutes and seconds

// "00:09s", "07m:09s", "05h:07m:09s", "2d 05h:07m", or "Expired" if no second is left.
std::string GetFormatClockFromSeconds(std::int64_t seconds);

constexpr std::int64_t kSecondsInDay = 86'400;
constexpr std::int64_t HourToMilliseconds(int hours) { return std::int64_t{hours} * 3'600'000; }
constexpr std::int64_t TickToMilliseconds(std::int64_t ticks) { return ticks / 10'000; }

}  // namespace Orvale::DUtil
