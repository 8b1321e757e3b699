#pragma once

#include "game/save/stored_value.h"

namespace Orvale {

// What the player has in the short-time event's space. It goes with the event, so that the next one finds
// nothing of it. But a wrong clock ends events, too: then he goes on where he was, and what the event has
// paid at that end it doesn't pay again.
class EventShortTimeAside {
public:
    static constexpr StoredInt FirstVisit{{"EST_event_first_time", Space::Normal}, 1};

    // Empties his space there, and keeps what it held if he has been there: for the last three events.
    static void Put();
    static void Return();  // what is kept of the event that EventData names now
};

}  // namespace Orvale
