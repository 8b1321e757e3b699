#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// By the money that a player has spent: DSystem::GetUserTypeLTV.
DESCRIBED_ENUM(User_LTVType, int, free = 0, cpi3 = 1, minor5 = 2, dolphin10 = 3, dolphin15 = 4, dolphin20 = 5,
               whale30 = 6, whale40 = 7, whale50 = 8, whaleMax = 9)

// What analytics knows of the player himself, so that players can be told apart by kind.
struct FirebaseAnalytics {
    static void SetPropertiesAll();        // at the start
    static void SetPropertiesAppsflyer();  // where he came from
    static void SetPropertiesAdvance();    // as he enters the game
    static void SetPropertiesPurchase();   // after each purchase
};

}  // namespace Orvale
