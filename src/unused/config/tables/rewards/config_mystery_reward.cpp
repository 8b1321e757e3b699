/*
 * Groups the mystery rewards by spin after loading, and hands out a spin's group, or null for an
 * unknown spin.
 */
#include "unused/config/tables/rewards/config_mystery_reward.h"

namespace Orvale {

DESCRIBE(ConfigMysteryRewardRecord, id, type, picName, (subId, "0"), (slotId, "0"), name, price, (num, "1"),
         (gold, "0"), priceUs, weight, typeWeight, rarity, (availableAfterTurn, "0"))

void ConfigMysteryReward::OnDataLoaded() {
    // Index first, while id is still whole: 1203 then joins spin 12 and becomes slot 3.
    RebuildIndexField("id");
    dicRecords.clear();
    for (ConfigMysteryRewardRecord* reward : records) {
        dicRecords[reward->id / 100].push_back(reward);
        reward->id %= 100;
    }
}

const std::vector<ConfigMysteryRewardRecord*>* ConfigMysteryReward::GetRecordsBySpinId(int spinid) const {
    const auto found = dicRecords.find(spinid);
    return found == dicRecords.end() ? nullptr : &found->second;
}

}  // namespace Orvale
