#pragma once

#include "game/records/user_pass_data.h"
#include <string>

namespace Orvale {

// The season pass that daily quests feed.
class UserDailyPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    // No season runs yet.
    void IncreaseEXP(int) {}
    std::string GetCurrentSeasonGunSkin(int /*rewardId*/, int /*rewardIndex*/) const { return {}; }
    float CashScale = 1;
};

}  // namespace Orvale
