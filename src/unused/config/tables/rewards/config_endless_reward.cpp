/*
 * Looks up fixed pay by wave, and builds and draws from a list of random rewards for a gun. The
 * list holds rows of the table itself, so a change of rates also affects lists built earlier.
 */
#include "unused/config/tables/rewards/config_endless_reward.h"

#include <algorithm>

#include "core/build_info.h"
#include "engine/core/random.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(ConfigEndlessRewardRecord, Wave, FirstRewardGold, RewardCash)
DESCRIBE(ConfigEndlessRewardRandomRecord, Id, Option, Rate, IdItem, ItemName, GunId, Number)

void ConfigEndlessReward::OnDataLoaded() { RebuildIndexField("Wave"); }

ConfigEndlessRewardRecord* ConfigEndlessReward::GetConfigByWave(int wave) const {
    return FindRecordByIndex("Wave", wave);
}

bool ConfigEndlessReward::GetRewardByWave(int wave, int& gold, int& cash) const {
    // Wave 60 is looked up as 45. Without a row for the wave, gold and cash keep what the caller
    // put in them.
    const auto* reward = FindFirst([&](const auto& row) { return row.Wave == std::min(wave, 45); });
    if (!reward) return false;
    gold = reward->FirstRewardGold;
    cash = reward->RewardCash;
    return true;
}

void ConfigEndlessRewardRandom::OnDataLoaded() { RebuildIndexField("Id"); }

ConfigEndlessRewardRandom::Rows ConfigEndlessRewardRandom::GetRewardRandomByGunId(int gunid) const {
    if (gunid == 1 || gunid == 2 || gunid == 9) gunid = 4;  // these share their rewards
    Rows rewards;
    for (ConfigEndlessRewardRandomRecord* row : records)
        if (row->Option == static_cast<int>(rewards.size()) + 1 && (row->GunId == 0 || row->GunId == gunid))
            rewards.push_back(row);
    return rewards;
}

ConfigEndlessRewardRandomRecord* ConfigEndlessRewardRandom::GetRandomRewardInList(
    const Rows& rewardlist) const {
    // Each miss shrinks the range by the rate just tried. With rates 20 and 30, the second draw is
    // out of 80, which keeps that reward's overall chance near 30 per cent.
    int left = 100;
    for (ConfigEndlessRewardRandomRecord* reward : rewardlist) {
        if (engine::Random::Range(0, std::max(left, 0)) < reward->Rate) return reward;
        left -= reward->Rate;
    }
    CDebug::LogY("caculate random reward failed, return item 0");
    return rewardlist.empty() ? nullptr : rewardlist.front();
}

void ConfigEndlessRewardRandom::ChangeRates(int sign) {
    if (BuildInfo::BuildFlavor == "live") return;
    for (ConfigEndlessRewardRandomRecord* row : records) {
        // Options 1 and 2 give up 15 each and Option 9 gains 30, so a set with one row of each
        // keeps its total.
        const int change = row->Option == 1 || row->Option == 2 ? -15 : row->Option == 9 ? 30 : 0;
        row->Rate = static_cast<std::uint8_t>(row->Rate + sign * change);
    }
}

}  // namespace Orvale
