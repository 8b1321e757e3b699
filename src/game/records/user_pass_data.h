#pragma once

#include "engine/core/describe.h"
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Orvale {

// How far the player is in a season pass.
class UserPassData {
    DESCRIBED_RECORD()
public:
    // In UTC. Both the texts, as ticks or as dates, and the ticks are stored.
    std::string startTime, endTime;
    std::int64_t startTimeInTick = 0, endTimeInTick = 0;

    int seasonId = 0;  // counts from 1; 0 before the first season
    int passTier = 1;
    bool HasPass = false;
    std::vector<std::pair<bool, bool>> list_ClaimedReward;  // by tier: the free one, and the premium one
};

}  // namespace Orvale
