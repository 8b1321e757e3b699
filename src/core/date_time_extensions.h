#pragma once

#include "engine/data/date_time.h"

namespace ZURExtensions {

struct DateTimeExtensions {
    // Whole seconds since 1970. Takes the time as it reads: a local one counts as if it were UTC.
    static std::int64_t ToUnixTimeStamp(const engine::DateTime& date) {
        return (date - engine::DateTime(1970, 1, 1)).ticks / engine::TimeSpan::kSecond;
    }
};

}  // namespace ZURExtensions

namespace Orvale {
using ZURExtensions::DateTimeExtensions;
}
