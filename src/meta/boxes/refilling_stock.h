#pragma once

#include <optional>

#include "game/save/stored_value.h"

namespace Orvale {

// Something that the player gets for waiting, such as free boxes or spins. In each interval he gets one more,
// until he has `cap` of them. The intervals follow the server's clock. While the server hasn't told the time,
// the stock doesn't grow, but the player can use what is left. The functions are const, because the settings
// store holds what they change.
struct RefillingStock {
    int Left() const;
    void Refill() const;  // adds one for each interval that has passed
    void Take() const;    // uses one up; an empty stock stays empty
    // The time until the stock grows; for a full stock, a whole interval. Empty while the server hasn't told
    // the time.
    std::optional<engine::TimeSpan> UntilNext() const;

    StoredInt count;
    StoredDate since;  // when the current interval began
    int cap = 0;
    int minutes = 0;               // the length of an interval
    int minutesInEvent = minutes;  // the same in the Outbreak event

private:
    engine::TimeSpan Interval() const;
};

}  // namespace Orvale
