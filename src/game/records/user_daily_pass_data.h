#pragma once

#include "game/records/user_pass_data.h"
#include <string>
#include <vector>

namespace Orvale {

// The season pass that daily quests feed.
class UserDailyPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    void SaveDataPass() {}  // no season has begun yet

    std::vector<std::string> PastPremiumPassSkin;  // are sold for gold
    std::vector<std::string> LastSeasonPremiumPassSkin, LastSeasonNotOwnedPremiumPassSkin;
    int CurrentEndSeasonSkinPackSeason = -1;
    bool boughtLastSeasonEndSeasonSkinPack = false;
};

}  // namespace Orvale
