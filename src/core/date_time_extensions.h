#pragma once

#include "engine/data/date_time.h"

namespace ZURExtensions {

struct DateTimeExtensions {
    // Whole seconds since 1970. A DateTime has no time zone, so a local time counts as if it were UTC.
    static std::int64_t ToUnixTimeStamp(const engine::DateTime& date) {
        return (date - engine::DateTime(1970, 1, 1)).ticks / engine::TimeSpan::kSecond;
    }
};

}  // namespace ZURExtensions

namespace Orvale {
using ZURExtensions::DateTimeExtensions;
}
