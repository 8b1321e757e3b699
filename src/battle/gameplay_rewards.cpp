#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/rewards/config_gift_reward_limit.h"
#include "engine/core/random.h"

namespace Orvale {

namespace {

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

void Gameplay::RollRewardLimits() {
    if (!IsCentralBossMission()) _battleDif = BattleDifficulty{currBattle->difficultInfo};
    const std::string key = IsCentralBossMission() ? "Boss" : engine::ToText(_battleDif);
    giftRewardLimit = ConfigManager::instance()->ConfigGiftRewardLimit()->GetConfig(key);
    if (!giftRewardLimit) throw engine::Error("ConfigGiftRewardLimit has no row \"" + key + "\"");
    const auto draw = [spread = giftRewardLimit->RdPercent](std::int64_t amount) {
        return static_cast<int>(amount * engine::Random::Range(100 - spread, 100 + spread) / 100);
    };
    cashLimit = draw(giftRewardLimit->Cash);
    tokenLimit = draw(giftRewardLimit->Token);
}

void Gameplay::AddTotalReward(const ConfigLuckyMissionGiftRecord& record) {
    MergeReward(totalReward, record);
}
void Gameplay::AddWaveReward(const ConfigLuckyMissionGiftRecord& record) { MergeReward(waveRewards, record); }

int Gameplay::GetRewardAmount(eTypeLuckyGift eType) const {
    const auto reward = std::ranges::find(totalReward, eType, &ConfigLuckyMissionGiftRecord::typeGift);
    return reward == totalReward.end() ? 0 : reward->number;
}

bool Gameplay::CanAddItemDrop(eTypeGiftReward typeGift, int number) const {
    if (typeGift == eTypeGiftReward::Event) return number <= tokenLimit;
    return typeGift != eTypeGiftReward::GameMoney || number <= cashLimit;
}

}  // namespace Orvale
