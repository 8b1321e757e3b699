#pragma once

#include <cstdint>
#include <optional>

#include "engine/data/date_time.h"

namespace Orvale {

class UserPassData;

// Saves of the oldest layout have times of the local time zone. When the game loads such a save, TimeShift
// converts these times to UTC.
struct TimeShift {
    std::int64_t offset = 0;  // local time minus UTC, in ticks

    // Convert one time. Small numbers, up to 0 or up to `offset`, stand for "never": then both functions
    // change nothing, and return false.
    bool Apply(std::int64_t& ticks) const;
    bool Apply(std::optional<engine::DateTime>& date) const;

    // Converts the start and the end of the season. Older saves have each of them as a text. If the text can
    // be read, it counts, and not the ticks. With `readsTicks`, the text may also be a number of ticks.
    void ApplyToPass(UserPassData& pass, bool readsTicks) const;
    void ApplyToFeatures() const;  // converts the times of passes, boosters, spins and boxes
};

}  // namespace Orvale
