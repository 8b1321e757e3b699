#include "config/tables/rewards/config_gift_reward.h"

#include "engine/core/random.h"
#include "engine/math/numbers.h"
#include "game/game_hub.h"
#include "liveops/event_statics.h"

namespace Orvale {

DESCRIBE(ConfigGiftRewardRecord, ID, Type, value, percent)
DESCRIBE(ConfigGiftRouteRecord, index, speed, alphaSpeed, timeSpawn, alphaTimeSpawn)
DESCRIBE(ConfigGiftRouteRewardRecord, ID, Type, value, percent)

namespace {

template <class Row>
float SumOfPercents(const std::vector<Row*>& rows) {
    float sum = 0;
    for (const Row* row : rows) sum += row->percent;
    return sum;
}

// Chooses a row at random. `sumOfPercents` is the sum of all rows, which need not be 100.
template <class Row>
Row* RandomByPercent(const std::vector<Row*>& rows, float sumOfPercents) {
    if (rows.empty()) return nullptr;
    const auto roll = static_cast<float>(GameHub::instance()->random.Range(0, engine::ToInt(sumOfPercents)));
    float sumBefore = 0;  // the percents of all rows before this one
    for (Row* row : rows) {
        if (sumBefore <= roll && roll < sumBefore + row->percent) return row;
        sumBefore += row->percent;
    }
    return nullptr;
}

}  // namespace

void ConfigGiftReward::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
    sumPercent = SumOfPercents(records);
}

ConfigGiftRewardRecord* ConfigGiftReward::GetRadomReward() const {
    return RandomByPercent(records, sumPercent);
}

// Each full 100 per cent gives a gift for sure. The rest is the probability of one more gift.
std::vector<ConfigGiftRewardRecord*> ConfigGiftReward::GetRadomZombieGiftReward(
    PlayerController* player, float percent, const Callback& callback) const {
    std::vector<ConfigGiftRewardRecord*> rewards;
    for (; percent > 0; percent -= 100) {
        if (percent <= engine::Random::Range(0.0f, 100.0f)) continue;
        if (ConfigGiftRewardRecord* reward = GetRadomReward()) rewards.push_back(reward);
    }
    if (callback) callback(player, !rewards.empty(), rewards.empty() ? nullptr : rewards.back());
    return rewards;
}

ConfigGiftRewardRecord ConfigGiftReward::EventReward(int value) {
    ConfigGiftRewardRecord reward;
    reward.Type = static_cast<std::uint8_t>(eTypeGiftReward::Event);
    reward.value = static_cast<std::uint16_t>(value);
    reward.ParseData();
    return reward;
}

// The boss drops his tokens in ten equal gifts. If some tokens are left over, they are one more gift.
std::vector<ConfigGiftRewardRecord> ConfigGiftReward::GetEventRewardBossClover() {
    constexpr int kGifts = 10;
    const int tokens = EventStatics::KILL_BOSS_TOKEN;
    std::vector<ConfigGiftRewardRecord> rewards;
    if (tokens % kGifts > 0) rewards.push_back(EventReward(tokens % kGifts));
    if (tokens >= kGifts) rewards.insert(rewards.end(), kGifts, EventReward(tokens / kGifts));
    return rewards;
}

void ConfigGiftRoute::OnDataLoaded() { RebuildIndexField("index"); }

std::map<int, ConfigGiftRouteRecord*> ConfigGiftRoute::GetDicRecord() const {
    std::map<int, ConfigGiftRouteRecord*> routes;
    for (ConfigGiftRouteRecord* row : records) routes[row->index] = row;
    return routes;
}

void ConfigGiftRouteReward::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
    sumPercent = SumOfPercents(records);
}

ConfigGiftRouteRewardRecord* ConfigGiftRouteReward::GetRadomReward() const {
    return RandomByPercent(records, sumPercent);
}

ConfigGiftRouteRewardRecord* ConfigGiftRouteReward::GetRadomZombieGiftReward(float percent) const {
    const auto roll = static_cast<float>(GameHub::instance()->random.Range(0, 100));  // from 0 to 99
    return percent < roll ? nullptr : GetRadomReward();
}

}  // namespace Orvale
