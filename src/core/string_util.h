#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/date_time.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Texts for numbers and times, as screens show them.
struct StringUtil {
    // With `shorten`, numbers from a thousand on are written in thousands: "1,234k" in place of "1,234,567".
    // Fractions are cut off.
    static std::string FormatNumber(std::int64_t value, bool shorten);
    static std::string FormatNumber(int value, bool shorten) {
        return FormatNumber(std::int64_t{value}, shorten);
    }
    // The second argument must be a bool. A number as the second argument calls the next function instead.
    static std::string FormatNumber(float value, std::same_as<bool> auto shorten) {
        return FormatNumber(engine::ToInt<std::int64_t>(value), shorten);
    }
    // Writes `precision` decimals, or none if all of them would be zero: "1.50", but "1".
    static std::string FormatNumber(float value, unsigned precision);

    // Days, hours, minutes and seconds: "01:02:03:04". Without `includeDays` whole days are not shown at all:
    // "02:03:04". With `ceilingSeconds` a part of a second counts as a whole one.
    static std::string FormatTimeSpan(engine::TimeSpan time, bool includeDays, bool ceilingSeconds);

    static std::string FirstLetterToUpper(std::string_view text);  // leaves the other letters as they are
};

}  // namespace Orvale
