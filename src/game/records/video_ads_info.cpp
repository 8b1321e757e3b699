#include "game/records/video_ads_info.h"

#include <utility>

#include "engine/data/settings_store.h"

namespace Orvale {

void VideoAdsInfo::LoadData() {
    const std::pair<const char*, int*> counters[] = {
        {"AI_adsWorldMap", &adsWorldMap},    {"AI_adsSpin", &adsSpin},
        {"AI_adsReSpawn", &adsReSpawn},      {"AI_adsDoubReward", &adsDoubReward},
        {"AI_viewAdsCount", &viewAdsCount},  {"AI_adsFailedBattle", &adsFailedBattle},
        {"AI_adsBoostBonus", &adsBoostBonus}};
    for (const auto& [key, counter] : counters) *counter = engine::SettingsStore::GetInt(key, *counter);
}

}  // namespace Orvale
