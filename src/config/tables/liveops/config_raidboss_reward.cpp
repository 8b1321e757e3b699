#include "config/tables/liveops/config_raidboss_reward.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(RaidbossRewardRecord, id, rank, gift, amount, rate, bossId)
CONFIG_TABLE(ConfigRaidbossReward)

void RaidbossRewardRecord::ParseData() {
    for (const auto box : {RaidBossGachaBox::Normal, RaidBossGachaBox::High, RaidBossGachaBox::Vip})
        if (gift == engine::ToText(box)) boxType = box;
}

// A boss who has no rewards of his own for this rank uses those that are for every boss (bossId 0).
std::vector<RaidbossRewardRecord*> ConfigRaidbossReward::GetRewards(int rank, int bossId) const {
    auto rewards = FindAll([&](const auto& reward) {
        return reward.rank == rank && reward.bossId == bossId && reward.rate > 0;
    });
    return rewards.empty() && bossId != 0 ? GetRewards(rank, 0) : rewards;
}

// If the boss's rates add up to less than 100, a high roll finds none of his rewards. A second roll then
// chooses among the rewards that are for every boss (bossId 0).
RaidbossRewardRecord* ConfigRaidbossReward::GetReward(int rank, int bossId) const {
    const int roll = engine::Random::Range(1, 101);
    int sumOfRates = 0;
    for (RaidbossRewardRecord* reward : records) {
        if (reward->rank != rank || reward->bossId != bossId) continue;
        sumOfRates += reward->rate;
        if (roll <= sumOfRates) return reward;
    }
    return bossId == 0 ? nullptr : GetReward(rank, 0);
}

}  // namespace Orvale
