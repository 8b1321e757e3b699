#include "core/util/dates.h"

#include <cmath>

#include "core/date_time_extensions.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"

using engine::DateTime, engine::TimeSpan, engine::WallClock;

namespace Orvale {

namespace {

constexpr int kMilestoneYear = 2011;  // the counters begin on the 1st of January

TimeSpan SinceMilestone(const DateTime& time) { return time - DateTime(kMilestoneYear, 1, 1); }

// Gives nothing if the text is no number, or a number below `leastTicks` or beyond the last date.
std::optional<DateTime> FromTicks(std::string_view text, std::int64_t leastTicks) {
    const auto ticks = engine::ParseInt<std::int64_t>(text);
    if (!ticks || *ticks < leastTicks || *ticks > DateTime::kMaxTicks) return std::nullopt;
    return DateTime(*ticks);
}

DateTime TimeOfDevice(bool isUtc) { return isUtc ? WallClock::UtcNow() : WallClock::Now(); }

}  // namespace

std::string DUtil::GetTimePassed(const DateTime& date) {
    const DateTime now = WallClock::Now();
    constexpr int kMostDaysAgo = 3;
    const TimeSpan sinceThatDay = now.Date() - date.Date();
    // The time can lie in the future if a server wrote it, as the server's clock may be ahead.
    if (sinceThatDay <= TimeSpan()) return "Today";
    if (sinceThatDay == TimeSpan(TimeSpan::kDay)) return "Yesterday";
    // Rounding can turn a time late on the day before yesterday into "1 days ago".
    const int daysAgo = engine::RoundToInt(static_cast<float>((now - date).TotalDays()));
    return daysAgo > kMostDaysAgo ? date.ToText("d") : engine::Format("{0} days ago", daysAgo);
}

std::int64_t DUtil::GetUnixTimeStamp() { return DateTimeExtensions::ToUnixTimeStamp(WallClock::UtcNow()); }

std::int64_t DUtil::GetNumberOfMiliSecondsFromMilestone() {
    return SinceMilestone(WallClock::Now()).ticks / (TimeSpan::kSecond / 1000);
}

std::int64_t DUtil::GetNumberOfSecondsFromMilestone() {
    return SinceMilestone(WallClock::Now()).ticks / TimeSpan::kSecond;
}

std::int64_t DUtil::GetNumberOfMinutesFromMilestone() {
    return SinceMilestone(WallClock::Now()).ticks / TimeSpan::kMinute;
}

int DUtil::GetNumberOfDayFromMilestone() { return GetNumberOfDayFromMilestone(WallClock::Now().DayOfYear()); }

int DUtil::GetNumberOfDayFromMilestone(int dayOfYear) {
    constexpr float kDaysPerYear = 365.24f;
    const auto years = static_cast<float>(WallClock::Now().Year() - kMilestoneYear);
    return engine::ToInt(years * kDaysPerYear + static_cast<float>(dayOfYear));
}

int DUtil::GetNumberOfDayFromMilestoneFMaster(const DateTime& serverTime) {
    return serverTime == DateTime() ? -1 : SinceMilestone(serverTime).Days();
}

int DUtil::DiffMonth(const DateTime& a, const DateTime& b) {
    return std::abs(12 * (a.Year() - b.Year()) + a.Month() - b.Month());
}

int DUtil::GetToday() {
    const DateTime now = WallClock::Now();
    return now.Month() * 100 + now.Day();
}

bool DUtil::CanShowAdsToday(int skipDate) { return skipDate < 1 || skipDate != GetToday(); }

std::optional<DateTime> DUtil::LoadDateTimeInTick_Nullable(std::string_view key) {
    const std::string text = engine::SettingsStore::GetText(key);
    const auto time = FromTicks(text, /*leastTicks=*/1);
    return time ? time : DateTime::Parse(text);
}

DateTime DUtil::LoadDateTimeInTick(std::string_view key, bool isUtc) {
    return LoadDateTimeInTick_Nullable(key).value_or(TimeOfDevice(isUtc));
}

DateTime DUtil::TickStringToDateTime(std::string_view text, bool isUtc) {
    return FromTicks(text, /*leastTicks=*/0).value_or(TimeOfDevice(isUtc));
}

}  // namespace Orvale
