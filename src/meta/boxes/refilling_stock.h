#pragma once

#include <optional>

#include "game/save/stored_value.h"

namespace Orvale {

// Something that the player gets for waiting: free boxes, spins. One comes with each interval of the server's
// clock, up to a cap. While the server has not told the time he can only use up what he has.
struct RefillingStock {
    int Left() const;
    void Refill() const;
    void Take() const;                                  // never below 0
    std::optional<engine::TimeSpan> UntilNext() const;  // nothing without a server time

    StoredInt count;
    StoredDate since;  // the running interval began
    int cap = 0;
    int minutes = 0, minutesInEvent = minutes;

private:
    engine::TimeSpan Interval() const;
};

}  // namespace Orvale
