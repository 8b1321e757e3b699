#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/config_data_table.h"

// The slot machine of the short-time event: its levels, its rewards, and the pictures that win them.
namespace Orvale {

DESCRIBED_ENUM(SpinMachineRewardType, int, None = -1, Cash = 0, CardCommon = 1, CardUncommon = 2,
               CardRare = 3, CardLegendary = 4, Gold = 5, PremiumBox = 6, UltraBox = 7, Count = 8)

struct SpinMachineLevelRecord {
    DESCRIBED_RECORD()
    int MachineLevel = 0;
    int Slot = 0;
    int SpinCost = 0;
    float RewardFactor = 0;
    int LevelUpCost = 0;
};

class ConfigESTSpinMachineLevel : public VAzaveziru::GConfigDataTable<SpinMachineLevelRecord> {
public:
    SpinMachineLevelRecord* GetConfigByMachineLevel(int level) const {
        return FindRecordByIndex("MachineLevel", level);
    }

    int MaxLevel = 1;

private:
    void OnDataLoaded() override;
};

struct SpinMachineRewardBaseRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Cash = 0;
    int CardCommon = 0;
    int CardUncommon = 0;
    int CardRare = 0;
    int CardLegendary = 0;
    int Gold = 0;
    int PremiumBox = 0;
    int UltraBox = 0;

    std::map<SpinMachineRewardType, int> Amounts;  // the same by kind
    void ParseData();
};

class ConfigESTSpinMachineRewardBase : public VAzaveziru::GConfigDataTable<SpinMachineRewardBaseRecord> {
public:
    SpinMachineRewardBaseRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    SpinMachineRewardBaseRecord* GetDefaultConfig() const { return GetConfigByID(0); }

private:
    void OnDataLoaded() override;
};

struct SpinMachineRewardPatternRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int MachineSlot = 0;
    std::string RewardPatternStr;  // "Cash|Cash|Gold"
    std::string RewardStr;
    float RewardFactor = 0;
    float Rate = 0;

    SpinMachineRewardType RewardType = SpinMachineRewardType::None;
    std::vector<SpinMachineRewardType> RewardPattern;
    void ParseData();
};

class ConfigESTSpinMachineRewardPattern
    : public VAzaveziru::GConfigDataTable<SpinMachineRewardPatternRecord> {
public:
    SpinMachineRewardPatternRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    // None for a slot without patterns.
    const std::vector<SpinMachineRewardPatternRecord*>* GetConfigByMachineSlot(int slot) const;

    std::map<int, std::vector<SpinMachineRewardPatternRecord*>> GroupBySlot;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
