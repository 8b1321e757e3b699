#pragma once

#include <cstdint>
#include <optional>

#include "engine/data/date_time.h"

namespace Orvale {

class UserPassData;

// Moves saved times from the local clock to UTC, once, for a save of the oldest layout.
struct TimeShift {
    std::int64_t offset = 0;  // ticks that the zone is ahead

    bool Apply(std::int64_t& ticks) const;  // false for a time that is too small: it stands for "never"
    bool Apply(std::optional<engine::DateTime>& date) const;

    // The pass's texts, as far as they can be read, and its ticks.
    void ApplyToPass(UserPassData& pass, bool readsTicks) const;
    // Passes, boosters, spins and boxes.
    void ApplyToFeatures() const;
};

}  // namespace Orvale
