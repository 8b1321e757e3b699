#pragma once

#include "config/config_data_table.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// The prize of a spin on the lucky spinner. It is not random, but fixed for the first spin that a player
// makes, for the second one, and so on. Each spin has two prizes: one of gold, and one of cash for players
// who have already won enough gold on this day.
struct ConfigLuckySpinRecord {
    DESCRIBED_RECORD()
    int SpinIndex = 0;  // from 1
    int goldSlot = 0;   // 1 to 3 for Gold1 to Gold3, 4 for GoldJackpot; 0: everybody gets the prize of cash
    int cashSlot = 0;   // 1 to 3 for Cash1 to Cash3, 4 for CashJackpot

    // Not columns: ParseData fills them. RewardID1 is the usual prize, and RewardID2 is the prize of cash. If
    // both slots are 0, ParseData chooses a random prize for both, which stays the same until the table is
    // read again.
    SpinnerRewardType RewardID1 = SpinnerRewardType::Cash1;
    SpinnerRewardType RewardID2 = SpinnerRewardType::Cash1;
    void ParseData();
};

class ConfigLuckySpin : public VAzaveziru::GConfigDataTable<ConfigLuckySpinRecord> {
public:
    // The row for the player's spin number `spin`. After the last row, the table begins again.
    ConfigLuckySpinRecord* GetConfigBySpinIndex(int spin) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
