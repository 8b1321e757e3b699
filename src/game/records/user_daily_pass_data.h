#pragma once

#include <string>
#include <string_view>
#include <vector>
#include "game/records/user_pass_data.h"

namespace Orvale {

// The season pass that daily quests feed.
class UserDailyPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    void SaveDataPass() {}  // no season has begun yet
    void CheckSkinPackOver() {}  // then the last season's skins are for sale for gold

    std::vector<std::string> PastPremiumPassSkin;  // are sold for gold
    std::vector<std::string> LastSeasonPremiumPassSkin, LastSeasonNotOwnedPremiumPassSkin;
    int CurrentEndSeasonSkinPackSeason = -1;
    bool boughtLastSeasonEndSeasonSkinPack = false;

    // No season runs yet.
    void IncreaseEXP(int) {}
    bool IsGunSkinAppeared(std::string_view) const { return false; }  // in this season or an earlier one
    std::string GetCurrentSeasonGunSkin(int /*rewardId*/, int /*rewardIndex*/) const { return {}; }
    float CashScale = 1;
};

}  // namespace Orvale
