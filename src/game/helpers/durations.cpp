/*
 * Turns a remaining time into clock texts. The functions that take ticks cut them down to whole
 * seconds first, so fractions of a second are dropped. ClockOf then fills in the parts below a
 * day, and its callers put days or total hours in front.
 */
#include "game/helpers/durations.h"

#include "engine/data/date_time.h"
#include "engine/text/format.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

namespace {

// Fills {0} of the pattern with the hours (without full days), {1} with the minutes and {2} with the seconds.
std::string ClockOf(std::int64_t seconds, const char* pattern) {
    // All three values are passed every time, and the pattern picks by index. 93,784 seconds give
    // 2 hours (26 % 24), 3 minutes and 4 seconds.
    return engine::Format(pattern, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

}  // namespace

std::string DUtil::TimeToDayString(std::int64_t ticks) {
    const std::int64_t seconds = std::max<std::int64_t>(ticks, 0) / engine::TimeSpan::kSecond;
    return engine::ToText(seconds / kSecondsInDay, "00") + ClockOf(seconds, " : {0:00} : {1:00} : {2:00}");
}

std::string DUtil::TimeToStringFull(std::int64_t ticks) {
    const std::int64_t seconds = std::max<std::int64_t>(ticks, 0) / engine::TimeSpan::kSecond;
    if (seconds < kSecondsInDay) return ClockOf(seconds, "{0:00} : {1:00} : {2:00}");
    return engine::ToText(seconds / kSecondsInDay) + ClockOf(seconds, "d {0:00}:{1:00}:{2:00}");
}

std::string DUtil::TimeToStringFull(int seconds) {
    // The product has to be an std::int64_t, which selects the overload for ticks. An int would
    // call this function again.
    return TimeToStringFull(seconds * engine::TimeSpan::kSecond);
}

std::string DUtil::TimeToString(std::int64_t ticks) {
    if (ticks < 1) return "00 : 00 : 00";
    const std::int64_t seconds = ticks / engine::TimeSpan::kSecond;
    // These are total hours, which don't wrap at 24, so the pattern below leaves out {0}.
    const std::string hours = seconds < 3600 ? "" : engine::ToText(seconds / 3600, "00") + " : ";
    return hours + ClockOf(seconds, "{1:00} : {2:00}");
}

std::string DUtil::TimeToString(int seconds, std::string_view whenOver) {
    return seconds < 1 ? std::string(whenOver) : TimeToString(seconds * engine::TimeSpan::kSecond);
}

std::string DUtil::SecondToShortString(int seconds) {
    return engine::Format("{0:00} : {1:00}", seconds / 60, seconds % 60);
}

std::string DUtil::GetFormatClockFromSeconds(std::int64_t seconds) {
    constexpr int kExpiredText = 5302;
    if (seconds < 1) return ResourceStringController::GetLocalizedString(kExpiredText);
    if (seconds < 60) return ClockOf(seconds, "00:{2:00}s");
    if (seconds < 3600) return ClockOf(seconds, "{1:00}m:{2:00}s");
    if (seconds < kSecondsInDay) return ClockOf(seconds, "{0:00}h:{1:00}m:{2:00}s");
    // From a day on, the seconds are left out: 191,279 gives "2d 05h:07m".
    return engine::ToText(seconds / kSecondsInDay) + ClockOf(seconds, "d {0:00}h:{1:00}m");
}

}  // namespace Orvale
