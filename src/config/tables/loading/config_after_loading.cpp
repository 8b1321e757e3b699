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

// Values of LoadOutBattleType. From kGun to kGunSkinGold, the screen shows a gun or a skin.
constexpr int kGun = 3, kGunSkinGold = 5, kInterstitialAd = 14;

// The offers to play without ads, by battle. CheckOverrideConfigInterstitialAd returns pointers to them, so
// they must stay in memory until this run of the game ends.
engine::PerRun<std::map<int, ConfigAfterLoadingRecord>> adOffers;

bool ShowsAds() {
    const auto& ads = AdVideoManager::Instance();
    return ads && ads->interstitialAdController->IsEnable();
}

}  // namespace

void ConfigAfterLoading::OnDataLoaded() { RebuildIndexField("BattleInfoID"); }

ConfigAfterLoadingRecord* ConfigAfterLoading::GetConfigAfterLoadingByID(int ID) const {
    return FindRecordByIndex("BattleInfoID", ID);
}

// After every fifth battle of the campaign, an offer to play without ads replaces a gun or a skin. Players
// who have ever paid see no ads, so they don't get this offer.
ConfigAfterLoadingRecord* ConfigAfterLoading::CheckOverrideConfigInterstitialAd(
    ConfigAfterLoadingRecord* record) const {
    constexpr int kFirstBattleWithOffer = 3, kBattlesBetweenOffers = 5;
    if (!record || GameHub::instance()->missiontype() != MissionType::Normal) return record;
    if ((record->BattleInfoID - kFirstBattleWithOffer) % kBattlesBetweenOffers != 0) return record;
    const bool showsItem = record->LoadOutBattleType >= kGun && record->LoadOutBattleType <= kGunSkinGold;
    if (!showsItem) return record;
    const bool hasEverPaid = GameHub::instance()->userData->purchasedCount != 0;
    if (hasEverPaid || !ShowsAds()) return record;
    ConfigAfterLoadingRecord& offer = (*adOffers)[record->BattleInfoID];
    offer = {.BattleInfoID = record->BattleInfoID, .LoadOutBattleType = kInterstitialAd};
    return &offer;
}

}  // namespace Orvale
