#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Groups of players by the money that they have spent ("lifetime value"). The number in a name is the most
// that the players of this group have spent, in dollars. DSystem::GetUserTypeLTV chooses the group.
DESCRIBED_ENUM(User_LTVType, int, free = 0, cpi3 = 1, minor5 = 2, dolphin10 = 3, dolphin15 = 4, dolphin20 = 5,
               whale30 = 6, whale40 = 7, whale50 = 8, whaleMax = 9)

// Sends properties of the player to analytics, such as the money that he has spent. With them, analytics can
// compare groups of players. Each function sends the properties that may have changed at its moment.
struct FirebaseAnalytics {
    static void SetPropertiesAll();  // at the start of the game; not all properties, in spite of the name
    static void SetPropertiesAppsflyer();  // through which ad the player came to the game
    static void SetPropertiesAdvance();    // when the player presses Play
    static void SetPropertiesPurchase();   // after each purchase
};

}  // namespace Orvale
