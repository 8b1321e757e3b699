#pragma once

#include "game/records/user_pass_data.h"

namespace Orvale {

// The season pass that raid bosses feed.
class UserRaidPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    bool done_CheckDataEvent = false;  // the season has been compared with the server's
    int currentEXP = 0;
    int lastRewardClaimedCount = 0;  // of the reward that comes again after the last tier
    std::int64_t startTimeInTick = 0;  // of the season; 0 until one has run

    void IncreaseEXP() {}  // a point, while a season runs
};

}  // namespace Orvale
