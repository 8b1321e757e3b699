/*
 * Two kinds of reward rows, both with an item and a min and max. The plain kind carries one rate,
 * the loop kind a span from rollfrom to rollto. Neither table rebuilds an index after loading.
 */
#pragma once

#include "config/config_data_table.h"

// Rewards of the supply station. No files come with them.
namespace Orvale {

struct SupplyStaionRewardRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int item = 0;
    int min = 0;
    int max = 0;
    int rate = 0;
};

class ConfigSupplyStationRewards : public VAzaveziru::GConfigDataTable<SupplyStaionRewardRecord> {
public:
    std::vector<SupplyStaionRewardRecord*> GetRecordsById(int id) const;
};

struct SupplyStaionRewardLoopRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int item = 0;
    int rollfrom = 0;
    int rollto = 0;
    int min = 0;
    int max = 0;
};

class ConfigSupplyStationRewardsLoop : public VAzaveziru::GConfigDataTable<SupplyStaionRewardLoopRecord> {
public:
    std::vector<SupplyStaionRewardLoopRecord*> GetRecordsById(int id) const;
};

}  // namespace Orvale
