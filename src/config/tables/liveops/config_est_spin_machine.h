#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/config_data_table.h"

// The slot machine of the Outbreak, an event ("EST"). The player pays with coins and wins if enough reels
// stop at the same picture. An amount that he wins is the basic amount of the reward, times the factor of the
// pattern, times the factor of the machine's level.
namespace Orvale {

// The rewards, which are also the pictures on the reels. `Count` is only the number of rewards.
DESCRIBED_ENUM(SpinMachineRewardType, int, None = -1, Cash = 0, CardCommon = 1, CardUncommon = 2,
               CardRare = 3, CardLegendary = 4, Gold = 5, PremiumBox = 6, UltraBox = 7, Count = 8)

struct SpinMachineLevelRecord {
    DESCRIBED_RECORD()
    int MachineLevel = 0;
    int Slot = 0;            // the number of reels
    int SpinCost = 0;        // coins
    float RewardFactor = 0;  // makes all rewards larger
    int LevelUpCost = 0;     // the tokens that lead to the next level
};

class ConfigESTSpinMachineLevel : public VAzaveziru::GConfigDataTable<SpinMachineLevelRecord> {
public:
    SpinMachineLevelRecord* GetConfigByMachineLevel(int level) const {
        return FindRecordByIndex("MachineLevel", level);
    }

    int MaxLevel = 1;  // the highest level in the table

private:
    void OnDataLoaded() override;
};

// The basic amount of each reward. The table has only one row, with the ID 0.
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

    std::map<SpinMachineRewardType, int> Amounts;  // the columns above by their reward
    void ParseData();
};

class ConfigESTSpinMachineRewardBase : public VAzaveziru::GConfigDataTable<SpinMachineRewardBaseRecord> {
public:
    SpinMachineRewardBaseRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    SpinMachineRewardBaseRecord* GetDefaultConfig() const { return GetConfigByID(0); }

private:
    void OnDataLoaded() override;
};

// Pictures that win a reward, for example three times cash.
struct SpinMachineRewardPatternRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int MachineSlot = 0;           // the pattern is only for machines with this many reels
    std::string RewardPatternStr;  // the equal pictures: "Cash|Cash|Cash". Only their number matters
    std::string RewardStr;         // the reward, whose picture the reels show
    float RewardFactor = 0;        // makes the reward larger
    float Rate = 0;                // the probability of this pattern in per cent

    // ---- No columns: ParseData takes these from the columns above.
    SpinMachineRewardType RewardType = SpinMachineRewardType::None;
    std::vector<SpinMachineRewardType> RewardPattern;
    void ParseData();
};

class ConfigESTSpinMachineRewardPattern
    : public VAzaveziru::GConfigDataTable<SpinMachineRewardPatternRecord> {
public:
    SpinMachineRewardPatternRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    // The patterns for a machine with `slot` reels; null if there are none.
    const std::vector<SpinMachineRewardPatternRecord*>* GetConfigByMachineSlot(int slot) const;

    std::map<int, std::vector<SpinMachineRewardPatternRecord*>> GroupBySlot;  // by the number of reels

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
