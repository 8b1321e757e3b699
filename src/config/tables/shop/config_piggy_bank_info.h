#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// A level of the piggy bank, which fills step by step as the player plays, and is bought to be opened.
struct ConfigPiggyBankRecord {
    DESCRIBED_RECORD()
    int PigLevel = 0;
    int GoldPerStep = 0;
    int GoldMax = 0;
    std::string strShowingSteps;
    int ShowingStepDistance = 0;      // between the steps after those
    std::int64_t ExpirationTime = 0;  // seconds
    std::string Sku;
    std::string iconPiggy;

    std::vector<int> ShowingSteps;

    bool CanShowPiggy(int step) const;
    bool CanPurchasePiggyBank(int step) const;
};

class ConfigPiggyBankInfo : public VAzaveziru::GConfigDataTable<ConfigPiggyBankRecord> {
public:
    ConfigPiggyBankRecord* GetPiggyBankInfoByLevel(int pigLevel) const;  // else the last one
    const ConfigPiggyBankRecord& OfPlayer() const;                       // at the level that he has
    ConfigPiggyBankRecord* GetPiggyBankInfoBySku(std::string_view sku) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
