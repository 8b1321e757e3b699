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

template <class Row>
Row* RandomByPercent(const std::vector<Row*>& rows, float sum) {
    if (rows.empty()) return nullptr;
    const auto drawn = static_cast<float>(GameHub::instance()->random.Range(0, engine::ToInt(sum)));
    float before = 0;
    for (Row* row : rows) {
        if (before <= drawn && drawn < before + row->percent) return row;
        before += row->percent;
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

std::vector<ConfigGiftRewardRecord> ConfigGiftReward::GetEventRewardBossClover() {
    const int tokens = EventStatics::KILL_BOSS_TOKEN;
    std::vector<ConfigGiftRewardRecord> rewards;
    if (tokens % 10 > 0) rewards.push_back(EventReward(tokens % 10));
    if (tokens >= 10) rewards.insert(rewards.end(), 10, EventReward(tokens / 10));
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
    const auto drawn = static_cast<float>(GameHub::instance()->random.Range(0, 100));
    return percent < drawn ? nullptr : GetRadomReward();
}

}  // namespace Orvale
