#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

DESCRIBED_ENUM(LootBoxType, int, Free = 1, Silver = 2, Gold = 3, Platinum = 4)

// An older kind of box. The player waits until the box opens, or pays gold to open it at once. This table has
// no file. Only code in src/unused/ reads the table.
struct ConfigLootBoxRecord {
    DESCRIBED_RECORD()
    std::uint8_t Type = 0;              // a LootBoxType
    int DropRate = 0;                   // the probability that a box is of this type, in per cent
    std::uint16_t TimeOpen = 0;         // minutes until the box opens
    std::uint16_t SkipMinsPerGold = 0;  // the minutes that the player saves with 1 gold
    // Numbers for each reward, separated by ";". ParseData puts them into the fields below, in the same
    // order, and then empties these texts.
    std::string RewardCash, RewardGold, RewardBoost, RewardConsumable, RewardSkinPart;

    // The amount of each reward is random, between a lowest and a highest number. The box contains either a
    // boost or consumable items: the probability of the boost is RateBoost, in per cent. Nothing uses
    // RateConsumable.
    int MinCash = 0, MaxCash = 0;
    int MinGold = 0, MaxGold = 0;
    int RateBoost = 0, MinBoost = 0, MaxBoost = 0;
    int RateConsumable = 0, MinConsumable = 0, MaxConsumable = 0;
    // Parts of gun skins: for how many skins, and how many parts in all.
    int NumofTypeSkinPart = 0, MinNumofSkinPart = 0, MaxNumofSkinPart = 0;

    void ParseData();
    void PrintDebug() const;  // shows nothing at present, because CDebug::LogG does nothing
};

class ConfigLootBox : public VAzaveziru::GConfigDataTable<ConfigLootBoxRecord> {
public:
    // `boxid` is a LootBoxType.
    ConfigLootBoxRecord* GetConfigById(int boxid) const { return FindRecordByIndex("Type", boxid); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
