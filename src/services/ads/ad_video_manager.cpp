#include "services/ads/ad_video_manager.h"

#include "engine/data/settings_store.h"
#include "engine/services/ads.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(AdVideoManager, interstitialAdController)

using engine::Ads;

void AdVideoManager::FirstInit() {
    if (std::exchange(IsInit, true)) return;
    const std::string& user = DSystem::instance()->advertisingId;
    Ads::Current().Start(user.empty() ? "AnonymousUser" : user);
}

void AdVideoManager::ShowRewardedAd(SEGMENT_ID placement, OnResult onResult) {
    Show(placement, std::move(onResult));
}

void AdVideoManager::ShowInterstitialAd(OnResult onResult) {
    Show(SEGMENT_ID::INTERSTITIAL, std::move(onResult));
}

void AdVideoManager::Show(SEGMENT_ID placement, OnResult onResult) {
    using enum ShowAdResult;
    static constexpr ShowAdResult kByOutcome[] = {Success, Error, NoAdAvailable, Error};
    const auto kind = placement == SEGMENT_ID::INTERSTITIAL ? Ads::Kind::Interstitial : Ads::Kind::Rewarded;
    AdDisplaying = true;
    Ads::Current().Show(kind, engine::ToText(placement),
                        [self = engine::Ref(this), onResult](engine::AdOutcome outcome) {
                            if (self) self->AdDisplaying = false;
                            onResult(kByOutcome[static_cast<int>(outcome)]);
                        });
}

int AdVideoManager::AdCountEndBattle() const { return engine::SettingsStore::GetInt("count_ad"); }

void AdVideoManager::CacheRewardedAds(eTypeLuckyGift type, int value) {
    engine::SettingsStore::SetText("cache_rewarded_ads_type", engine::ToText(type));
    engine::SettingsStore::SetInt("cache_rewarded_ads_value", value);
}

}  // namespace Orvale
