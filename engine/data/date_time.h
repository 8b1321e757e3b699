#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Value;

// A length of time, counted in ticks. A tick is 100 ns.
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

    // The parts into which a clock divides the time: Hours() and Minutes() of 90 minutes are 1 and 30. In a
    // negative time span, no part is above 0.
    constexpr int Days() const { return static_cast<int>(ticks / kDay); }
    constexpr int Hours() const { return static_cast<int>(ticks / kHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / kMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / kSecond % 60); }

    // The whole time span in one unit, with decimals: TotalHours() of 90 minutes is 1.5.
    constexpr double TotalDays() const { return static_cast<double>(ticks) / kDay; }
    constexpr double TotalHours() const { return static_cast<double>(ticks) / kHour; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / kSecond; }

    constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(ticks + other.ticks); }
    constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(ticks - other.ticks); }
    constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;

    // Without a pattern the text is like "1.02:03:04.5", with the days in front. In a pattern such as
    // "hh\:mm" or "d\d h\h", the letters d, h, m, s and f stand for the parts, and "\" marks a character that
    // stays as it is. With a pattern, the text never has a minus.
    std::string ToText(std::string_view pattern = {}) const;

    std::int64_t ticks = 0;
};

enum class TimeKind : unsigned char { Unspecified, Utc, Local };

// A date with its time of day, stored as the number of ticks since the start of year 1. `Kind` tells whether
// it is in UTC or in local time. Comparing and subtracting two dates ignores the kind, so convert them to the
// same kind first. A date outside of the years 1 to 9999 raises an error.
class DateTime {
public:
    static constexpr std::int64_t kMaxTicks = 3'155'378'975'999'999'999;  // the last tick of the year 9999

    constexpr DateTime() = default;  // the start of year 1
    explicit DateTime(std::int64_t ticks, TimeKind kind = TimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             TimeKind kind = TimeKind::Unspecified);
    static DateTime FromUnixSeconds(double seconds);            // returns a date in UTC
    static DateTime FromFileTime(std::int64_t ticksSince1601);  // counted in UTC, but returns a local date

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
    // The start of the day.
    DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::kDay, kind); }
    TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::kDay); }

    // ToUtc takes a date of unspecified kind for local time, while ToLocal takes it for UTC.
    DateTime ToUtc() const;
    DateTime ToLocal() const;
    DateTime WithKind(TimeKind other) const { return DateTime(ticks, other); }  // converts nothing
    double ToUnixSeconds() const;
    std::int64_t ToFileTime() const;  // ticks since the start of 1601 in UTC

    DateTime operator+(TimeSpan time) const;
    DateTime operator-(TimeSpan time) const { return *this + -time; }
    TimeSpan operator-(const DateTime& other) const { return TimeSpan(ticks - other.ticks); }
    DateTime AddMonths(int months) const;  // a month after January 31 is the last day of February
    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

    // The pattern is like "yyyy-MM-dd HH:mm:ss", "ddd, dd MMM yyyy" or "h:mm tt". Text in quotes stays as it
    // is. A single letter stands for a usual pattern:
    //     d, D  the date, short or with names        g, G  short date and time, without or with seconds
    //     t, T  the time, without or with seconds    s, o  ISO 8601; o adds fractions and the time zone
    // No pattern means G.
    std::string ToText(std::string_view pattern = {}) const;

    // Reads a text that ToText could write with this pattern. If the text has an offset such as "+02:00", the
    // result is in local time. With "Z" it is in UTC.
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
    // Reads ISO 8601 and other usual forms, such as "2024-05-31 18:30", "2024/05/31"
    // or "5/31/2024 6:30:00 PM".
    static std::optional<DateTime> Parse(std::string_view text);

private:
    std::int64_t ticks = 0;
    TimeKind kind = TimeKind::Unspecified;
};

// For dates in records and JSON. They are written in ISO 8601.
void ReadValue(DateTime& field, const Value& value);
Value WriteValue(const DateTime& field);

// The time zone for local times. It is that of the system, unless a test sets another.
class LocalTimeZone {
public:
    static TimeSpan OffsetAt(const DateTime& time);  // how far `time` is ahead of UTC; 0 for a date in UTC
    static TimeSpan BaseOffset();                    // how far local time is ahead without summer time
    // The name is written as in the environment variable TZ: "UTC", "ICT-7" (seven hours ahead of UTC) or
    // "CET-1CEST,M3.5.0,M10.5.0/3" (with summer time). An empty name brings back the system's time zone.
    static void Set(const std::string& name);
};

}  // namespace engine
