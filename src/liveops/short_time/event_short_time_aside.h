#pragma once

#include "game/save/stored_value.h"

namespace Orvale {

// The Outbreak is an event with a second game, the event's space. This class keeps what the player has there:
// money, guns, won battles and so on. When an event ends, all of this is removed, so that the next event
// begins without it. But if only a wrong clock has ended the event, the event returns later, and the player
// must be able to go on where he was. Rewards that he collected when the clock was wrong are not paid again.
class EventShortTimeAside {
public:
    // 1 until the player has entered the event's space, then 0. With Space::Normal the key is used as it
    // stands. In the event's space, other keys get the prefix "EST_".
    static constexpr StoredInt FirstVisit{{"EST_event_first_time", Space::Normal}, 1};

    // Empties the event's space. If the player has visited it, its values are kept, for the last three
    // events.
    static void Put();
    // Brings back the values of the event that EventShortTimeController::EventData describes, if they were
    // kept.
    static void Return();
};

}  // namespace Orvale
