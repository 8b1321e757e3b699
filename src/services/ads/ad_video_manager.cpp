#include "services/ads/ad_video_manager.h"

#include <memory>
#include "debug/unused/automation.h"
#include "engine/data/settings_store.h"
#include "engine/services/ads.h"
#include "game/d_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/quests/daily_quest_manager.h"

namespace Orvale {

DESCRIBE(AdVideoManager, interstitialAdController)

using engine::Ads;

void AdVideoManager::FirstInit() {
    if (FirebaseTestLabController::IsRunning() || std::exchange(IsInit, true)) return;
    const std::string& user = DSystem::instance()->advertisingId;
    Ads::Current().Start(user.empty() ? "AnonymousUser" : user);
}

void AdVideoManager::ShowRewardedAd(SEGMENT_ID placement, OnResult onResult) {
    Show(placement, std::move(onResult));
}

void AdVideoManager::WatchFor(SEGMENT_ID placement, std::function<void()> earned) {
    if (!Instance() || Instance()->AdDisplaying) return;
    Instance()->ShowRewardedAd(placement, [earned = std::move(earned)](ShowAdResult result) {
        if (result == ShowAdResult::Success || result == ShowAdResult::SkipAd) earned();
    });
}

void AdVideoManager::ClearCountAdToday() { engine::SettingsStore::Delete("dic_count_ad"); }

void AdVideoManager::ShowInterstitialAd(OnResult onResult) {
    Show(SEGMENT_ID::INTERSTITIAL, std::move(onResult));
}

void AdVideoManager::Show(SEGMENT_ID placement, OnResult onResult) {
    using enum ShowAdResult;
    static constexpr ShowAdResult kByOutcome[] = {Success, Error, NoAdAvailable, Error};
    const auto kind = placement == SEGMENT_ID::INTERSTITIAL ? Ads::Kind::Interstitial : Ads::Kind::Rewarded;
    AdDisplaying = true;
    BoosterManager::FreezeBoosterTime();
    Ads::Current().Show(
        kind, engine::ToText(placement),
        [self = engine::Ref(this), onResult, kind,
         hasEnded = std::make_shared<bool>()](engine::AdOutcome outcome) {
            if (std::exchange(*hasEnded, true)) return;
            BoosterManager::ExtendBoosterTime();
            if (kind == Ads::Kind::Rewarded && outcome == engine::AdOutcome::Watched && DSystem::instance())
                DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::PlayVideo);
            if (self) self->AdDisplaying = false;
            onResult(kByOutcome[static_cast<int>(outcome)]);
        });
}

int AdVideoManager::AdCountEndBattle() const { return engine::SettingsStore::GetInt("count_ad"); }

void AdVideoManager::CacheRewardedAds(eTypeLuckyGift type, int value) {
    engine::SettingsStore::SetText("cache_rewarded_ads_type", engine::ToText(type));
    engine::SettingsStore::SetInt("cache_rewarded_ads_value", value);
}

void AdVideoManager::ForgetRewardedAds() {
    for (const char* key : {"cache_rewarded_ads_type", "cache_rewarded_ads_value"})
        engine::SettingsStore::Delete(key);
}

}  // namespace Orvale
