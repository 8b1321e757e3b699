#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Value;

// A length of time in ticks of 100 ns.
struct TimeSpan {
    static constexpr std::int64_t kSecond = 10'000'000;
    static constexpr std::int64_t kMinute = 60 * kSecond;
    static constexpr std::int64_t kHour = 60 * kMinute;
    static constexpr std::int64_t kDay = 24 * kHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : ticks(ticks) {}
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

    // The parts of a clock's reading: 90 minutes are 1 hour and 30 minutes. All are negative before zero.
    constexpr int Days() const { return static_cast<int>(ticks / kDay); }
    constexpr int Hours() const { return static_cast<int>(ticks / kHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / kMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / kSecond % 60); }

    constexpr double TotalDays() const { return static_cast<double>(ticks) / kDay; }
    constexpr double TotalHours() const { return static_cast<double>(ticks) / kHour; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / kSecond; }

    constexpr TimeSpan operator+(TimeSpan o) const { return TimeSpan(ticks + o.ticks); }
    constexpr TimeSpan operator-(TimeSpan o) const { return TimeSpan(ticks - o.ticks); }
    constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;

    // "1.02:03:04.5" without a pattern; else like "hh\:mm" and "d\d h\h", where letters stand for the parts.
    std::string ToText(std::string_view pattern = {}) const;

    std::int64_t ticks = 0;
};

enum class TimeKind : unsigned char { Unspecified, Utc, Local };

// A date of the years 1 to 9999 with its time, in ticks of 100 ns since the start of year 1, which knows
// whether it is meant in UTC or in local time. Comparing and subtracting look only at the ticks. What would
// lie outside those years raises an error.
class DateTime {
public:
    static constexpr std::int64_t kMaxTicks = 3'155'378'975'999'999'999;

    constexpr DateTime() = default;
    explicit DateTime(std::int64_t ticks, TimeKind kind = TimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             TimeKind kind = TimeKind::Unspecified);
    static DateTime FromUnixSeconds(double seconds);            // UTC
    static DateTime FromFileTime(std::int64_t ticksSince1601);  // local

    std::int64_t Ticks() const { return ticks; }
    TimeKind Kind() const { return kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    int DayOfWeek() const { return static_cast<int>((ticks / TimeSpan::kDay + 1) % 7); }  // 0 is Sunday
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::kDay, kind); }
    TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::kDay); }

    // An unspecified time counts as local when UTC is asked for, and as UTC when local time is.
    DateTime ToUtc() const;
    DateTime ToLocal() const;
    DateTime WithKind(TimeKind other) const { return DateTime(ticks, other); }  // the same reading
    double ToUnixSeconds() const;
    std::int64_t ToFileTime() const;

    DateTime operator+(TimeSpan time) const;
    DateTime operator-(TimeSpan time) const { return *this + -time; }
    TimeSpan operator-(const DateTime& o) const { return TimeSpan(ticks - o.ticks); }
    DateTime AddMonths(int months) const;  // the last day of a shorter month instead of the next one
    bool operator==(const DateTime& o) const { return ticks == o.ticks; }
    auto operator<=>(const DateTime& o) const { return ticks <=> o.ticks; }

    // Patterns like "yyyy-MM-dd HH:mm:ss", "ddd, dd MMM yyyy", "h:mm tt", text in quotes as it is; or one
    // letter: d and D (date, short and long), t and T (time without and with seconds), g and G (both; G when
    // there is no pattern), s and o (ISO 8601, o to the last tick and with the zone).
    std::string ToText(std::string_view pattern = {}) const;

    // Reads exactly what ToText writes with that pattern. An offset makes the time local, "Z" makes it UTC.
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
    // Reads ISO 8601 and the other usual forms: "2024-05-31 18:30", "2024/05/31", "5/31/2024 6:30:00 PM".
    static std::optional<DateTime> Parse(std::string_view text);

private:
    std::int64_t ticks = 0;
    TimeKind kind = TimeKind::Unspecified;
};

// In records and JSON: ISO 8601.
void ReadValue(DateTime& field, const Value& value);
Value WriteValue(const DateTime& field);

// The local time zone: the system's, unless tests set another. A name is one that the variable TZ takes, such
// as "UTC", "ICT-7" (seven hours ahead of UTC) or "CET-1CEST,M3.5.0,M10.5.0/3" (with summer time).
class LocalTimeZone {
public:
    static TimeSpan OffsetAt(const DateTime& time);
    static TimeSpan BaseOffset();              // without summer time
    static void Set(const std::string& name);  // empty: the system's
};

}  // namespace engine
