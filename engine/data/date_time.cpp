#include "engine/data/date_time.h"

#include <time.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdlib>

#include "engine/core/error.h"
#include "engine/data/value.h"
#include "engine/data/wall_clock.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"

namespace engine {

namespace {

constexpr int kUnixEpochDay = 719'162;  // 1970-01-01, in days since the start of year 1
constexpr std::int64_t kUnixEpoch = kUnixEpochDay * TimeSpan::kDay;
constexpr std::int64_t kFileEpoch = 584'388 * TimeSpan::kDay;  // 1601-01-01
constexpr int kFractionDigits = 7;                             // decimals of a second, down to one tick
constexpr const char* kOutside = "a date outside of the years 1 to 9999";

constexpr std::array<std::string_view, 12> kMonths = {"January",   "February", "March",    "April",
                                                      "May",       "June",     "July",     "August",
                                                      "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> kWeekDays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                       "Thursday", "Friday", "Saturday"};

std::chrono::year_month_day CalendarDate(std::int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::kDay - kUnixEpochDay));
}

// Returns the ticks at which the day starts, or no value if there is no such day.
std::optional<std::int64_t> DateTicks(int year, int month, int day) {
    const auto date = std::chrono::year(year) / month / day;
    if (!date.ok() || year < 1 || year > 9999) return std::nullopt;
    return kUnixEpoch + std::chrono::sys_days(date).time_since_epoch().count() * TimeSpan::kDay;
}

// Both functions return how many ticks local time is ahead of UTC. This one takes the ticks of a UTC time,
// and OffsetAtLocal those of a local time.
std::int64_t OffsetAtUtc(std::int64_t ticks) {
    const time_t seconds = (ticks - kUnixEpoch) / TimeSpan::kSecond;
    tm local{};
    localtime_r(&seconds, &local);
    return local.tm_gmtoff * TimeSpan::kSecond;
}

// An hour of local time comes twice when summer time ends, and is left out when it begins. Times in both
// hours count as standard time.
std::int64_t OffsetAtLocal(std::int64_t ticks) {
    const std::int64_t base = LocalTimeZone::BaseOffset().ticks;
    const std::int64_t offset = OffsetAtUtc(ticks - base);
    return OffsetAtUtc(ticks - offset) == offset ? offset : base;
}

// One part of a pattern: either a field such as "yyyy", or text that stays as it is.
struct PatternPart {
    char field = 0;         // the field's letter, '.' for ".FFF", or 0 for text
    int count = 0;          // how often the letter is repeated
    std::string_view text;  // empty for a field
};

// Removes the first part from the pattern. `fields` are the letters that stand for fields.
PatternPart TakePart(std::string_view& pattern, std::string_view fields) {
    const char first = pattern[0];
    PatternPart part;
    std::size_t size = 1;
    if (first == '\'' || first == '"') {
        const std::size_t end = std::min(pattern.find(first, 1), pattern.size());
        part.text = pattern.substr(1, end - 1);
        size = end + 1;
    } else if (first == '\\') {
        part.text = pattern.substr(1, 1);
        size = 2;
    } else if (first == '.' && pattern.substr(1, 1) == "F") {
        // The dot belongs to the field, because it is left out when the fraction is 0.
        size = std::min(pattern.find_first_not_of('F', 1), pattern.size());
        part = {'.', static_cast<int>(size) - 1, {}};
    } else if (fields.find(first) != fields.npos) {
        size = std::min(pattern.find_first_not_of(first), pattern.size());
        part = {first, static_cast<int>(size), {}};
    } else {
        part.text = pattern.substr(0, 1);
    }
    pattern.remove_prefix(std::min(size, pattern.size()));
    return part;
}

constexpr std::string_view kDateFields = "dMyhHmsftzK";
constexpr std::string_view kSpanFields = "dhmsf";

std::string Padded(std::int64_t value, int digits) {
    const std::string text = std::to_string(std::abs(value));
    return std::string(std::max(digits - static_cast<int>(text.size()), 0), '0') + text;
}

// Writes the digits behind the decimal point. A trimmed text begins with the point and has no zeros at its
// end, so for a whole second it is empty.
std::string FractionOfSecond(std::int64_t ticks, int digits, bool trimmed) {
    std::string text = Padded(ticks % TimeSpan::kSecond, kFractionDigits).substr(0, digits);
    if (trimmed) text.resize(text.find_last_not_of('0') + 1);
    return trimmed && !text.empty() ? "." + text : text;
}

// "+02:00" for two hours.
std::string OffsetText(std::int64_t offset) {
    const TimeSpan size(std::abs(offset));
    return (offset < 0 ? "-" : "+") + Padded(size.Hours(), 2) + ":" + Padded(size.Minutes(), 2);
}

// Replaces a pattern of one letter, and an empty one, by what it stands for. See DateTime::ToText.
std::string_view StandardPattern(std::string_view pattern) {
    if (pattern.empty()) return "M/d/yyyy h:mm:ss tt";
    if (pattern.size() > 1) return pattern;
    switch (pattern[0]) {
        case 'd':
            return "M/d/yyyy";
        case 'D':
            return "dddd, MMMM d, yyyy";
        case 't':
            return "h:mm tt";
        case 'T':
            return "h:mm:ss tt";
        case 'g':
            return "M/d/yyyy h:mm tt";
        case 'G':
            return "M/d/yyyy h:mm:ss tt";
        case 's':
            return "yyyy-MM-ddTHH:mm:ss";
        case 'o':
        case 'O':
            return "yyyy-MM-ddTHH:mm:ss.fffffffK";
        default:
            return pattern;
    }
}

// Reads a date from a text, one part of the pattern after the other. The Take functions remove what they read
// from the text. They return false when the text doesn't fit.
class DateReader {
public:
    explicit DateReader(std::string_view text) : text(text) {}

    bool Read(const PatternPart& part) {
        switch (part.field) {
            case 0:
                return TakeText(part.text);
            case 'y':
                if (part.count > 2) return TakeNumber(year, /*fewestDigits=*/4, /*mostDigits=*/4);
                if (!TakeNumber(year, part.count)) return false;
                year += 2000;  // the text has only two digits
                return true;
            case 'M':
                return part.count > 2 ? TakeName(month, kMonths, part.count) : TakeNumber(month, part.count);
            case 'd':
                return part.count > 2 ? TakeName(weekDay, kWeekDays, part.count)
                                      : TakeNumber(day, part.count);
            case 'H':
            case 'h':
                return TakeNumber(hour, part.count);
            case 'm':
                return TakeNumber(minute, part.count);
            case 's':
                return TakeNumber(second, part.count);
            case 't':
                return TakeHalfOfDay(part.count);
            case 'f':
                return TakeFraction(part.count, part.count);
            case '.':
                return !text.starts_with('.') || (TakeText(".") && TakeFraction(1, part.count));
            default:  // 'z' and 'K'
                return TakeZone();
        }
    }

    std::optional<DateTime> Result() const {
        const auto date = DateTicks(year, month, day);
        int hourOfDay = hour;
        if (isAfternoon) hourOfDay = hour % 12 + (*isAfternoon ? 12 : 0);  // 12 AM is midnight
        const bool isTime = hourOfDay <= 23 && minute <= 59 && second <= 59;
        if (!text.empty() || !date || !isTime) return std::nullopt;
        const std::int64_t ticks = *date + hourOfDay * TimeSpan::kHour + minute * TimeSpan::kMinute +
                                   second * TimeSpan::kSecond + fraction;
        if (weekDay && DateTime(ticks).DayOfWeek() != weekDay - 1) return std::nullopt;
        if (!offset) return DateTime(ticks, kind);
        const std::int64_t utcTicks = ticks - *offset;
        if (utcTicks < 0 || utcTicks > DateTime::kMaxTicks) return std::nullopt;
        return DateTime(utcTicks, TimeKind::Utc).ToLocal();
    }

private:
    bool TakeText(std::string_view expected) {
        if (!text.starts_with(expected)) return false;
        text.remove_prefix(expected.size());
        return true;
    }
    bool TakeNumber(int& value, int fewestDigits, int mostDigits = 2) {
        const std::size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
        const int count = std::min(static_cast<int>(digits), mostDigits);
        // A pattern such as "HHH" asks for more digits than the number may have.
        if (count < std::min(fewestDigits, mostDigits)) return false;
        value = 0;
        for (int i = 0; i < count; ++i) value = value * 10 + (text[i] - '0');
        text.remove_prefix(count);
        return true;
    }
    // Three letters in the pattern stand for short names such as "Mon". The first name has the number 1.
    template <std::size_t Count>
    bool TakeName(int& number, const std::array<std::string_view, Count>& names, int letters) {
        for (std::size_t i = 0; i < Count; ++i) {
            const std::string_view name = letters == 3 ? names[i].substr(0, 3) : names[i];
            if (!StartsWithIgnoringCase(text, name)) continue;
            number = static_cast<int>(i) + 1;
            text.remove_prefix(name.size());
            return true;
        }
        return false;
    }
    // Reads "AM" or "PM", or only the first letter. The hour has been read before.
    bool TakeHalfOfDay(int letters) {
        const std::string_view half = text.substr(0, std::min(letters, 2));
        isAfternoon = StartsWithIgnoringCase("PM", half);
        const bool isMorning = !*isAfternoon && StartsWithIgnoringCase("AM", half);
        if (half.empty() || (!*isAfternoon && !isMorning)) return false;
        text.remove_prefix(half.size());
        return hour >= 1 && hour <= 12;
    }
    bool TakeFraction(int fewestDigits, int mostDigits) {
        const std::size_t sizeBefore = text.size();
        int value = 0;
        if (!TakeNumber(value, fewestDigits, std::min(mostDigits, kFractionDigits))) return false;
        fraction = value;
        const std::size_t digitsRead = sizeBefore - text.size();
        for (std::size_t digits = digitsRead; digits < kFractionDigits; ++digits) fraction *= 10;
        return true;
    }
    // Reads "Z" or an offset such as "+02:00", "+0200" or "+02". A text without a zone fits, too.
    bool TakeZone() {
        if (text.starts_with('Z')) {
            kind = TimeKind::Utc;
            return TakeText("Z");
        }
        if (!text.starts_with('+') && !text.starts_with('-')) return true;
        const int sign = text[0] == '-' ? -1 : 1;
        text.remove_prefix(1);
        int hours = 0, minutes = 0;
        if (!TakeNumber(hours, 2) || hours > 14) return false;  // no time zone is farther from UTC
        if (text.starts_with(':')) text.remove_prefix(1);
        if (!text.empty() && (!TakeNumber(minutes, 2) || minutes > 59)) return false;
        offset = sign * (hours * TimeSpan::kHour + minutes * TimeSpan::kMinute);
        return true;
    }

    std::string_view text;  // the part that has not been read yet
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    int weekDay = 0;                     // 1 is Sunday; 0 if the text doesn't name the day
    std::int64_t fraction = 0;           // ticks
    std::optional<bool> isAfternoon;     // only in a text with "AM" or "PM"
    std::optional<std::int64_t> offset;  // ticks that the time is ahead of UTC, if the text tells
    TimeKind kind = TimeKind::Unspecified;
};

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    return TimeSpan(ToInt<std::int64_t>(std::round(seconds * kSecond)));
}

std::string TimeSpan::ToText(std::string_view pattern) const {
    if (pattern.empty()) {
        const std::string days = Days() != 0 ? "d\\." : "";
        return (ticks < 0 ? "-" : "") + ToText(days + "hh:mm:ss") +
               FractionOfSecond(ticks, kFractionDigits, /*trimmed=*/true);
    }
    std::string text;
    while (!pattern.empty()) {
        const PatternPart part = TakePart(pattern, kSpanFields);
        switch (part.field) {
            case 0:
                text += part.text;
                break;
            case 'd':
                text += Padded(Days(), part.count);
                break;
            case 'h':
                text += Padded(Hours(), part.count);
                break;
            case 'm':
                text += Padded(Minutes(), part.count);
                break;
            case 's':
                text += Padded(Seconds(), part.count);
                break;
            default:  // 'f' and '.'
                text += FractionOfSecond(ticks, part.count, /*trimmed=*/part.field == '.');
        }
    }
    return text;
}

DateTime::DateTime(std::int64_t ticks, TimeKind kind) : ticks(ticks), kind(kind) {
    if (ticks < 0 || ticks > kMaxTicks) throw Error(kOutside);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, TimeKind kind)
    : kind(kind) {
    const auto date = DateTicks(year, month, day);
    const auto isBelow = [](int value, int end) { return value >= 0 && value < end; };
    const bool isTime = isBelow(hour, 24) && isBelow(minute, 60) && isBelow(second, 60);
    if (!date || !isTime) throw Error("there is no such date or time of day");
    ticks = *date + hour * TimeSpan::kHour + minute * TimeSpan::kMinute + second * TimeSpan::kSecond;
}

DateTime DateTime::FromUnixSeconds(double seconds) {
    return DateTime(kUnixEpoch, TimeKind::Utc) + TimeSpan::FromSeconds(seconds);
}

DateTime DateTime::FromFileTime(std::int64_t ticksSince1601) {
    return (DateTime(kFileEpoch, TimeKind::Utc) + TimeSpan(ticksSince1601)).ToLocal();
}

int DateTime::Year() const { return static_cast<int>(CalendarDate(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarDate(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarDate(ticks).day())); }
int DateTime::DayOfYear() const {
    return static_cast<int>((ticks - *DateTicks(Year(), 1, 1)) / TimeSpan::kDay) + 1;
}

DateTime DateTime::ToUtc() const {
    if (kind == TimeKind::Utc) return *this;
    return DateTime(std::clamp<std::int64_t>(ticks - OffsetAtLocal(ticks), 0, kMaxTicks), TimeKind::Utc);
}

DateTime DateTime::ToLocal() const {
    if (kind == TimeKind::Local) return *this;
    return DateTime(std::clamp<std::int64_t>(ticks + OffsetAtUtc(ticks), 0, kMaxTicks), TimeKind::Local);
}

double DateTime::ToUnixSeconds() const { return TimeSpan(ToUtc().ticks - kUnixEpoch).TotalSeconds(); }
std::int64_t DateTime::ToFileTime() const { return ToUtc().ticks - kFileEpoch; }

DateTime DateTime::operator+(TimeSpan time) const {
    constexpr std::int64_t kInvalid = -1;  // the constructor raises an error for it
    std::int64_t sum = 0;
    const bool isTooLarge = __builtin_add_overflow(ticks, time.ticks, &sum);
    return DateTime(isTooLarge ? kInvalid : sum, kind);
}

DateTime DateTime::AddMonths(int months) const {
    const std::chrono::year_month_day date = CalendarDate(ticks);
    const auto month = date.year() / date.month() + std::chrono::months(months);
    const auto last = (month / std::chrono::last).day();
    const auto day = std::min(date.day(), last);
    const auto start =
        DateTicks(static_cast<int>(month.year()), static_cast<int>(static_cast<unsigned>(month.month())),
                  static_cast<int>(static_cast<unsigned>(day)));
    if (!start) throw Error(kOutside);
    return DateTime(*start + ticks % TimeSpan::kDay, kind);
}

std::string DateTime::ToText(std::string_view pattern) const {
    pattern = StandardPattern(pattern);
    std::string text;
    while (!pattern.empty()) {
        const PatternPart part = TakePart(pattern, kDateFields);
        // Three letters in the pattern stand for a short name such as "Mon", more letters for the whole name.
        const auto named = [&](std::string_view name) {
            return name.substr(0, part.count == 3 ? 3 : name.npos);
        };
        switch (part.field) {
            case 0:
                text += part.text;
                break;
            case 'y':
                text += Padded(part.count > 2 ? Year() : Year() % 100, part.count);
                break;
            case 'M':
                text += part.count > 2 ? named(kMonths[Month() - 1]) : Padded(Month(), part.count);
                break;
            case 'd':
                text += part.count > 2 ? named(kWeekDays[DayOfWeek()]) : Padded(Day(), part.count);
                break;
            case 'H':
                text += Padded(Hour(), part.count);
                break;
            case 'h':
                text += Padded((Hour() + 11) % 12 + 1, part.count);  // from 1 to 12
                break;
            case 'm':
                text += Padded(Minute(), part.count);
                break;
            case 's':
                text += Padded(Second(), part.count);
                break;
            case 't':
                text += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, part.count);
                break;
            case 'K':
                if (kind == TimeKind::Utc) text += 'Z';
                if (kind != TimeKind::Local) break;
                [[fallthrough]];  // a local time has its offset, as for 'z'
            case 'z':
                text += OffsetText(LocalTimeZone::OffsetAt(*this).ticks);
                break;
            default:  // 'f' and '.'
                text += FractionOfSecond(ticks, part.count, /*trimmed=*/part.field == '.');
        }
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
    DateReader reader(text);
    pattern = StandardPattern(pattern);
    while (!pattern.empty())
        if (!reader.Read(TakePart(pattern, kDateFields))) return std::nullopt;
    return reader.Result();
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    for (const char* pattern :
         {"yyyy-M-dTHH:mm:ss.FFFFFFFK", "yyyy-M-d H:mm:ss.FFFFFFFK", "yyyy-M-dTHH:mmK", "yyyy-M-d H:mm",
          "yyyy-M-d", "yyyy/M/d H:mm:ss", "yyyy/M/d H:mm", "yyyy/M/d", "M/d/yyyy h:mm:ss tt",
          "M/d/yyyy h:mm tt", "M/d/yyyy H:mm:ss", "M/d/yyyy H:mm", "M/d/yyyy"})
        if (const auto date = Parse(Trim(text), pattern)) return date;
    return std::nullopt;
}

TimeSpan LocalTimeZone::OffsetAt(const DateTime& time) {
    if (time.Kind() == TimeKind::Utc) return {};
    return TimeSpan(OffsetAtLocal(time.Ticks()));
}

TimeSpan LocalTimeZone::BaseOffset() {
    // One of these days is always without summer time, in the north January 1 and in the south July 1.
    const int year = WallClock::UtcNow().Year();
    return TimeSpan(std::min(OffsetAtUtc(*DateTicks(year, 1, 1)), OffsetAtUtc(*DateTicks(year, 7, 1))));
}

void LocalTimeZone::Set(const std::string& name) {
    // The value of TZ before the first call. Its text is copied, because setenv may overwrite it.
    static const char* const system = std::getenv("TZ");
    static const std::string systemName = system ? system : "";
    if (!name.empty() || system)
        setenv("TZ", name.empty() ? systemName.c_str() : name.c_str(), /*overwrite=*/1);
    else
        unsetenv("TZ");
    tzset();
}

void ReadValue(DateTime& field, const Value& value) {
    const auto date = DateTime::Parse(value.AsText());
    if (!date) throw Error("\"" + value.AsText() + "\" is not a date");
    field = *date;
}

Value WriteValue(const DateTime& field) { return field.ToText("o"); }

}  // namespace engine
