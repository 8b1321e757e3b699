#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/raid_boss_gacha_box.h"

namespace Orvale {

struct RaidbossRewardRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int rank = 0;
    std::string gift;
    int amount = 0;
    int rate = 0;    // in percent
    int bossId = 0;  // 0: for bosses that have nothing of their own for the rank

    RaidBossGachaBox boxType = RaidBossGachaBox::None;  // when the gift is one
    void ParseData();
};

// What players win by their rank against a raid boss.
class ConfigRaidbossReward : public VAzaveziru::GConfigDataTable<RaidbossRewardRecord> {
    void OnDataLoaded() override { ParseRecords(); }

public:
    std::vector<RaidbossRewardRecord*> GetRewards(int rank, int bossId) const;  // those that can be won
    RaidbossRewardRecord* GetReward(int rank, int bossId) const;                // one of them, by chance
};

}  // namespace Orvale
