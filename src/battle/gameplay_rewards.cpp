#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/rewards/config_gift_reward_limit.h"
#include "engine/core/random.h"

namespace Orvale {

namespace {

// Adds to the reward of the same kind and value, if there is one, or else a new reward.
void MergeReward(std::vector<ConfigLuckyMissionGiftRecord>& rewards,
                 const ConfigLuckyMissionGiftRecord& added) {
    for (ConfigLuckyMissionGiftRecord& reward : rewards)
        if (reward.typeGift == added.typeGift && reward.value == added.value) {
            reward.number = engine::AddClamped(reward.number, added.number);
            return;
        }
    rewards.push_back(added);
}

}  // namespace

// Sets the most that a single drop may hold in this battle: the table's amounts, changed at random by up to
// `RdPercent` percent.
void Gameplay::RollRewardLimits() {
    if (!IsCentralBossMission()) _battleDif = BattleDifficulty{currBattle->difficultInfo};
    const std::string key = IsCentralBossMission() ? "Boss" : engine::ToText(_battleDif);
    giftRewardLimit = ConfigManager::instance()->ConfigGiftRewardLimit()->GetConfig(key);
    if (!giftRewardLimit) throw engine::Error("ConfigGiftRewardLimit has no row \"" + key + "\"");
    const auto vary = [spread = giftRewardLimit->RdPercent](std::int64_t amount) {
        return static_cast<int>(amount * engine::Random::Range(100 - spread, 100 + spread) / 100);
    };
    cashLimit = vary(giftRewardLimit->Cash);
    tokenLimit = vary(giftRewardLimit->Token);
}

void Gameplay::AddTotalReward(const ConfigLuckyMissionGiftRecord& record) {
    MergeReward(totalReward, record);
}
void Gameplay::AddWaveReward(const ConfigLuckyMissionGiftRecord& record) { MergeReward(waveRewards, record); }

int Gameplay::GetRewardAmount(eTypeLuckyGift eType) const {
    const auto reward = std::ranges::find(totalReward, eType, &ConfigLuckyMissionGiftRecord::typeGift);
    return reward == totalReward.end() ? 0 : reward->number;
}

// Only drops of tokens and cash have a limit.
bool Gameplay::CanAddItemDrop(eTypeGiftReward typeGift, int number) const {
    if (typeGift == eTypeGiftReward::Event) return number <= tokenLimit;
    return typeGift != eTypeGiftReward::GameMoney || number <= cashLimit;
}

}  // namespace Orvale
