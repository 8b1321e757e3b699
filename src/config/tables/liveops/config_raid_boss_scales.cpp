#include "config/tables/liveops/config_raid_boss_scales.h"

#include <cmath>

#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(ConfigRaidBossBoxGachaRecord, id, mileStone, boxId)
DESCRIBE(ConfigRaidBossHPScaleRecord, id, mileStone, biasHP)
DESCRIBE(ConfigRewardScaleRaidBossRecord, id, cashRatio, cashStart, cashBase, commonRate, uncommonRate,
         rareRate, legendaryRate)
CONFIG_TABLE(ConfigRaidBossBoxGacha)
CONFIG_TABLE(ConfigRaidBossHPScale)
CONFIG_TABLE(ConfigRewardScaleRaidBoss)

ConfigRaidBossBoxGachaRecord* ConfigRaidBossBoxGacha::GetConfigByMilestone(int milestone) const {
    return FindLast([&](const auto& row) { return row.mileStone <= milestone; });
}

ConfigRaidBossHPScaleRecord ConfigRaidBossHPScale::GetRecordByMileStone(int milestone) const {
    const auto* row = FindLast([&](const auto& row) { return row.mileStone == milestone; });
    return row ? *row : ConfigRaidBossHPScaleRecord();
}

// Milestones have no end. After the last row, each milestone adds 9 per cent to the enemies' health. No
// milestone has two rows, so FindFirst here and FindLast above find the same row.
double ConfigRaidBossHPScale::GetBiasHP(int milestone) const {
    if (records.empty()) throw engine::Error(GetName() + " has no milestones");
    const auto* row = FindFirst([&](const auto& row) { return row.mileStone == milestone; });
    if (row) return row->biasHP;
    constexpr float kGrowth = 1.09f;  // a float on purpose: a double would change the last digits
    const ConfigRaidBossHPScaleRecord& last = *records.back();
    return last.biasHP * std::pow(double{kGrowth}, milestone - last.mileStone);
}

ConfigRewardScaleRaidBossRecord ConfigRewardScaleRaidBoss::GetRaidBossRewardScaleRewardById(int id) const {
    const auto* row = FindLast([&](const auto& row) { return row.id == id; });
    return row ? *row : ConfigRewardScaleRaidBossRecord();
}

}  // namespace Orvale
