#pragma once

#include <cstdint>
#include <string>

#include "engine/core/ordered_map.h"

namespace DataNetworkTransfer {

// The player's save record: every lasting value that no feature keeps for itself. DSystem holds the one.
class UserData {
public:
    std::string udid;              // of this install
    int userType = 0;              // 0: never paid
    int newUserVersion = 0;        // of the build that was started first
    int purchasedCount = 0;        // with real money
    int moneyGameRewardLimit = 0;  // the most cash that a training battle pays; 0 before the first one

    bool isControlRightHand = true;

    // The variant that the player got, by campaign: "base", a letter or "no_ab_test".
    engine::OrderedMap<int, std::string> abTestUserData;
};

}  // namespace DataNetworkTransfer
