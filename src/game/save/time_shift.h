#pragma once

#include <cstdint>
#include <optional>

#include "engine/data/date_time.h"

namespace Orvale {

class UserPassData;

// Saves of the oldest layout have times of the local time zone. This converts them to UTC. The load of such a
// save does it once.
struct TimeShift {
    std::int64_t offset = 0;  // local time minus UTC, in ticks

    // Return false, and change nothing, if there is no time: small numbers such as 0 stand for "never".
    bool Apply(std::int64_t& ticks) const;
    bool Apply(std::optional<engine::DateTime>& date) const;

    // Converts the start and the end of the season. If their texts can be read, they replace the ticks.
    // `readsTicks` tells whether a text may contain ticks too, and not only a date.
    void ApplyToPass(UserPassData& pass, bool readsTicks) const;
    void ApplyToFeatures() const;  // converts the times of passes, boosters, spins and boxes
};

}  // namespace Orvale
