#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/date_time.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Counters, clocks and names.
struct StringUtil {
    // "1,234,567"; shortened from a thousand on: "1,234k". A fraction is cut off.
    static std::string FormatNumber(std::int64_t value, bool shorten);
    static std::string FormatNumber(int value, bool shorten) {
        return FormatNumber(std::int64_t{value}, shorten);
    }
    static std::string FormatNumber(float value, std::same_as<bool> auto shorten) {
        return FormatNumber(engine::ToInt<std::int64_t>(value), shorten);
    }
    // With this many decimals, or with none when they would all be zero: "1.50", "1".
    static std::string FormatNumber(float value, unsigned precision);

    // "01:02:03:04". Without days whole ones are left out: "02:03:04".
    static std::string FormatTimeSpan(engine::TimeSpan time, bool includeDays, bool ceilingSeconds);

    static std::string FirstLetterToUpper(std::string_view text);  // the rest stays
};

}  // namespace Orvale
