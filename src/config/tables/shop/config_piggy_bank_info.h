#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// The piggy bank collects gold: one step after each battle of the campaign. The player gets the gold only if
// he buys the bank for real money. Then the next level begins, with more gold in each step.
struct ConfigPiggyBankRecord {
    DESCRIBED_RECORD()
    int PigLevel = 0;  // from 1
    int GoldPerStep = 0;
    int GoldMax = 0;              // the gold in a full bank
    std::string strShowingSteps;  // such as "3|6|9": shown after step 3, sold from step 6 on, full at step 9
    int ShowingStepDistance = 0;  // after the full step, the bank is shown and sold only at multiples of this
    std::int64_t ExpirationTime = 0;  // for how many seconds the player can buy a full bank
    std::string Sku;                  // the bank's name in the platform's store
    std::string iconPiggy;

    std::vector<int> ShowingSteps;  // `strShowingSteps`, converted when the table is loaded

    // `step` says how far the bank is filled. Both results are false until the player has unlocked the offer
    // of a piggy bank.
    bool CanShowPiggy(int step) const;
    bool CanPurchasePiggyBank(int step) const;
};

class ConfigPiggyBankInfo : public VAzaveziru::GConfigDataTable<ConfigPiggyBankRecord> {
public:
    ConfigPiggyBankRecord* GetPiggyBankInfoByLevel(int pigLevel) const;  // after the last level: the last one
    const ConfigPiggyBankRecord& OfPlayer() const;  // the level that the player has reached
    ConfigPiggyBankRecord* GetPiggyBankInfoBySku(std::string_view sku) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
