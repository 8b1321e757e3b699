#pragma once

#include <concepts>
#include <cstdint>
#include <string>

#include "engine/data/date_time.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Counters and clocks.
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

    // "26:03:04"; with days "01:02:03:04". Without them, whole days are left out.
    static std::string FormatTimeSpan(engine::TimeSpan time, bool includeDays, bool ceilingSeconds);
};

}  // namespace Orvale
