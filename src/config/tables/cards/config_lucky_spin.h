#pragma once

#include "config/config_data_table.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

struct ConfigLuckySpinRecord {
    DESCRIBED_RECORD()
    int SpinIndex = 0;
    int goldSlot = 0;  // 1 to 4, which is the jackpot; 0: cash in its place
    int cashSlot = 0;  // 1 to 4; where both are 0, the spin is left to chance

    SpinnerRewardType RewardID1 = SpinnerRewardType::Cash1;
    SpinnerRewardType RewardID2 = SpinnerRewardType::Cash1;
    void ParseData();
};

// What the lucky spinner stops at, spin by spin. After the last row it begins again.
class ConfigLuckySpin : public VAzaveziru::GConfigDataTable<ConfigLuckySpinRecord> {
public:
    ConfigLuckySpinRecord* GetConfigBySpinIndex(int spin) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
