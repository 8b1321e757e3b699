#include "config/tables/loading/config_after_loading.h"

#include <map>

#include "engine/core/per_run.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"

namespace Orvale {

DESCRIBE(ConfigAfterLoadingRecord, BattleInfoID, LoadOutBattleType, KeyResourceString, PicName, IsRandom,
         IsForce)
CONFIG_TABLE(ConfigAfterLoading)

namespace {

// Values of LoadOutBattleType.
constexpr int kGun = 3, kGunSkinGold = 5, kInterstitialAd = 14;

engine::PerRun<std::map<int, ConfigAfterLoadingRecord>> adOffers;  // by battle

bool ShowsAds() {
    const auto& ads = AdVideoManager::Instance();
    return ads && ads->interstitialAdController->IsEnable();
}

}  // namespace

void ConfigAfterLoading::OnDataLoaded() { RebuildIndexField("BattleInfoID"); }

ConfigAfterLoadingRecord* ConfigAfterLoading::GetConfigAfterLoadingByID(int ID) const {
    return FindRecordByIndex("BattleInfoID", ID);
}

ConfigAfterLoadingRecord* ConfigAfterLoading::CheckOverrideConfigInterstitialAd(
    ConfigAfterLoadingRecord* record) const {
    if (!record || GameHub::instance()->missiontype() != MissionType::Normal) return record;
    if ((record->BattleInfoID - 3) % 5 != 0) return record;
    if (record->LoadOutBattleType < kGun || record->LoadOutBattleType > kGunSkinGold) return record;
    if (GameHub::instance()->userData->purchasedCount != 0 || !ShowsAds()) return record;
    ConfigAfterLoadingRecord& offer = (*adOffers)[record->BattleInfoID];
    offer = {.BattleInfoID = record->BattleInfoID, .LoadOutBattleType = kInterstitialAd};
    return &offer;
}

}  // namespace Orvale
