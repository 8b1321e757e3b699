#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/raid_boss_gacha_box.h"

namespace Orvale {

struct RaidbossRewardRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int rank = 0;      // the player's place among all players of the raid, from 0 for the best
    std::string gift;  // the name of a RaidBossGachaBox (a box with random contents), or of another reward
    int amount = 0;
    int rate = 0;    // the probability in per cent
    int bossId = 0;  // 0: for every boss who has no rewards of his own for this rank

    RaidBossGachaBox boxType = RaidBossGachaBox::None;  // `gift` if it names a box
    void ParseData();
};

// What players get for their rank against a raid boss: one of the rewards for the rank, chosen at random.
// Only code in src/unused/ reads this table.
class ConfigRaidbossReward : public VAzaveziru::GConfigDataTable<RaidbossRewardRecord> {
    void OnDataLoaded() override { ParseRecords(); }

public:
    std::vector<RaidbossRewardRecord*> GetRewards(int rank, int bossId) const;  // all with a rate above 0
    RaidbossRewardRecord* GetReward(int rank, int bossId) const;                // a random reward
};

}  // namespace Orvale
