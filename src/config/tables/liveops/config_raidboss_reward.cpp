#include "config/tables/liveops/config_raidboss_reward.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(RaidbossRewardRecord, id, rank, gift, amount, rate, bossId)
CONFIG_TABLE(ConfigRaidbossReward)

void RaidbossRewardRecord::ParseData() {
    for (const auto box : {RaidBossGachaBox::Normal, RaidBossGachaBox::High, RaidBossGachaBox::Vip})
        if (gift == engine::ToText(box)) boxType = box;
}

std::vector<RaidbossRewardRecord*> ConfigRaidbossReward::GetRewards(int rank, int bossId) const {
    auto rewards = FindAll([&](const auto& reward) {
        return reward.rank == rank && reward.bossId == bossId && reward.rate > 0;
    });
    return rewards.empty() && bossId != 0 ? GetRewards(rank, 0) : rewards;
}

RaidbossRewardRecord* ConfigRaidbossReward::GetReward(int rank, int bossId) const {
    const int roll = engine::Random::Range(1, 101);
    int sum = 0;
    for (RaidbossRewardRecord* reward : records) {
        if (reward->rank != rank || reward->bossId != bossId) continue;
        sum += reward->rate;
        if (roll <= sum) return reward;
    }
    return bossId == 0 ? nullptr : GetReward(rank, 0);
}

}  // namespace Orvale
