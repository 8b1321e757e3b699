#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

DESCRIBED_ENUM(LootBoxType, int, Free = 1, Silver = 2, Gold = 3, Platinum = 4)

// A box that takes its time to open, and the amounts between which its rewards lie.
struct ConfigLootBoxRecord {
    DESCRIBED_RECORD()
    std::uint8_t Type = 0;  // a LootBoxType
    int DropRate = 0;
    std::uint16_t TimeOpen = 0;
    std::uint16_t SkipMinsPerGold = 0;  // of that time
    // "10;20". Empty once they are read into the numbers below.
    std::string RewardCash, RewardGold, RewardBoost, RewardConsumable, RewardSkinPart;

    int MinCash = 0, MaxCash = 0;
    int MinGold = 0, MaxGold = 0;
    int RateBoost = 0, MinBoost = 0, MaxBoost = 0;
    int RateConsumable = 0, MinConsumable = 0, MaxConsumable = 0;
    int NumofTypeSkinPart = 0, MinNumofSkinPart = 0, MaxNumofSkinPart = 0;

    void ParseData();
    void PrintDebug() const;
};

class ConfigLootBox : public VAzaveziru::GConfigDataTable<ConfigLootBoxRecord> {
public:
    ConfigLootBoxRecord* GetConfigById(int boxid) const { return FindRecordByIndex("Type", boxid); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
