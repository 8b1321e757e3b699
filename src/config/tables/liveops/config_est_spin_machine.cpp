/*
 * Loads the slot machine's levels, basic reward amounts and winning patterns, and derives from
 * them what the columns do not offer directly: the highest level, the amounts by reward type and
 * the patterns by number of reels. These are built anew on each load, so nothing from an earlier
 * load is left.
 */
#include "config/tables/liveops/config_est_spin_machine.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(SpinMachineLevelRecord, MachineLevel, Slot, SpinCost, RewardFactor, LevelUpCost)
DESCRIBE(SpinMachineRewardBaseRecord, ID, Cash, CardCommon, CardUncommon, CardRare, CardLegendary, Gold,
         PremiumBox, UltraBox)
DESCRIBE(SpinMachineRewardPatternRecord, ID, MachineSlot, RewardPatternStr, RewardStr, RewardFactor, Rate)
CONFIG_TABLE(ConfigESTSpinMachineLevel)
CONFIG_TABLE(ConfigESTSpinMachineRewardBase)
CONFIG_TABLE(ConfigESTSpinMachineRewardPattern)

void ConfigESTSpinMachineLevel::OnDataLoaded() {
    RebuildIndexField("MachineLevel");
    // The search starts at 1, so an empty table also has the highest level 1. The order of the
    // rows does not matter.
    MaxLevel = 1;
    for (const SpinMachineLevelRecord* level : records) MaxLevel = std::max(MaxLevel, level->MachineLevel);
}

void SpinMachineRewardBaseRecord::ParseData() {
    using Type = SpinMachineRewardType;
    // A new column for a reward needs an entry here too, or Amounts will lack it.
    Amounts = {{Type::Cash, Cash},
               {Type::CardCommon, CardCommon},
               {Type::CardUncommon, CardUncommon},
               {Type::CardRare, CardRare},
               {Type::CardLegendary, CardLegendary},
               {Type::Gold, Gold},
               {Type::PremiumBox, PremiumBox},
               {Type::UltraBox, UltraBox}};
}

void ConfigESTSpinMachineRewardBase::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

void SpinMachineRewardPatternRecord::ParseData() {
    RewardType = engine::ParseEnum<SpinMachineRewardType>(RewardStr);
    // Parsing the same record again would otherwise add its pictures a second time.
    RewardPattern.clear();
    // "Cash|Cash|Cash" becomes a list of three Cash values.
    for (const std::string& picture : engine::Split(RewardPatternStr, "|"))
        RewardPattern.push_back(engine::ParseEnum<SpinMachineRewardType>(picture));
}

void ConfigESTSpinMachineRewardPattern::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
    // The groups hold pointers to records, so those of an earlier load must go before the current
    // ones are added.
    GroupBySlot.clear();
    for (SpinMachineRewardPatternRecord* pattern : records)
        GroupBySlot[pattern->MachineSlot].push_back(pattern);
}

const std::vector<SpinMachineRewardPatternRecord*>* ConfigESTSpinMachineRewardPattern::GetConfigByMachineSlot(
    int slot) const {
    // Unlike operator[], find works in a const method and adds no empty group for an unknown
    // number of reels.
    const auto found = GroupBySlot.find(slot);
    return found == GroupBySlot.end() ? nullptr : &found->second;
}

}  // namespace Orvale
