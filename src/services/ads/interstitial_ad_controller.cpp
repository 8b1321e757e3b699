#include "services/ads/interstitial_ad_controller.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/rewarded_ad_controller.h"

namespace Orvale {

DESCRIBE(InterstitialAdRemoteConfig, iv_enable, iv_first_session_load_delay, iv_first_session_show_delay,
         iv_first_session_finish_levels, iv_load_delay, iv_show_delay, iv_finish_levels, iv_iv_delay_levels,
         iv_iv_delay_seconds, rv_iv_delay_levels, rv_iv_delay_seconds, iv_load_buffer, ads_bid_floor_android_enable)
DESCRIBE(InterstitialAdController, config)

namespace {

constexpr int kManyRewardedAds = 50;

bool IsSpared() {
    if (AdVideoManager::Instance()->AdCountEndBattle() < kManyRewardedAds) return false;
    const std::string variant = ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    return !variant.empty() && variant != "Base";
}

std::optional<float> Since(const std::optional<float>& moment) {
    return moment ? std::optional(engine::Time::RealNow() - *moment) : std::nullopt;
}

}  // namespace

std::optional<ShowAdResult> InterstitialAdRemoteConfig::Refuses(const AdPace& pace) const {
    using enum ShowAdResult;
    const auto isSooner = [](const std::optional<float>& since, int delay) {
        return since && *since < static_cast<float>(delay);
    };
    if (pace.hasBought || pace.isSpared) return SkipAd;
    if (!pace.hasNetwork) return NetworkUnavailable;
    if (pace.battlesAtLast == 0) {
        const int delay = pace.isFirstSession ? iv_first_session_show_delay : iv_show_delay;
        const int battles = pace.isFirstSession ? iv_first_session_finish_levels : iv_finish_levels;
        if (isSooner(pace.sinceStart, delay) || pace.battles < battles) return Cooldown;
    }
    if (pace.battles - pace.battlesAtLast < iv_iv_delay_levels ||
        pace.battles - pace.battlesAtRewarded < rv_iv_delay_levels ||
        isSooner(pace.sinceLast, iv_iv_delay_seconds) || isSooner(pace.sinceRewarded, rv_iv_delay_seconds))
        return Cooldown;
    return std::nullopt;
}

std::vector<std::string> InterstitialAdController::Units() const {
    return {"5a93d07c1be6f248", "e2078cb41d95f36a", "83f61e0d4c7ab529"};
}
float InterstitialAdController::FirstLoadDelay() const {
    return static_cast<float>(DSystem::instance()->userData->isFirstSession ? config->iv_first_session_load_delay
                                                                            : config->iv_load_delay);
}

bool InterstitialAdController::IsEnable() const {
    return config->iv_enable && DSystem::instance()->userData->purchasedCount <= 0 && !IsSpared();
}

AdPace InterstitialAdController::Pace() const {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const RewardedAdController& rewarded = *AdVideoManager::Instance()->rewardedAdController;
    return {.hasBought = user.purchasedCount > 0,
            .isSpared = IsSpared(),
            .hasNetwork = DSystem::instance()->isNetworkAvailable(),
            .isFirstSession = user.isFirstSession,
            .sinceStart = engine::Time::RealNow(),
            .battles = *DSystem::countStartMainBattleCurSession,
            .battlesAtLast = lastBattleCheckpoint,
            .battlesAtRewarded = rewarded.lastBattleCheckpoint,
            .sinceLast = Since(lastAdShownTime),
            .sinceRewarded = Since(rewarded.lastAdShownTime)};
}

void InterstitialAdController::ShowInterstitialAd(OnResult onResult) {
    if (IsShowing()) return Answer(ShowAdResult::Error, std::move(onResult));
    if (const auto refusal = config->Refuses(Pace())) {
        engine::log::Info(engine::Format("--> ads: ShowInterstitialAd() return {0}", *refusal));
        return Answer(*refusal, std::move(onResult));
    }
    Show(std::move(onResult));
}

void InterstitialAdController::ShowInterstitialAdImmediate(OnResult onResult) {
    if (IsShowing()) return Answer(ShowAdResult::Error, std::move(onResult));
    loadImmediate = true;
    Show(std::move(onResult));
}

void InterstitialAdController::Show(OnResult onResult) {
    if (ShowReady(SEGMENT_ID::INTERSTITIAL, onResult)) return;
    loadImmediate = false;
    LoadAd();
    Answer(ShowAdResult::NoAdAvailable, std::move(onResult));
}

void InterstitialAdController::OnClosed() {
    allowLoad = true;
    if (std::exchange(loadImmediate, false)) LoadAd();
}

// The next one comes a little ahead of its time.
void InterstitialAdController::OnFrame() {
    if (!allowLoad || !IsEnable()) return;
    const AdPace pace = Pace();
    const auto left = [](const std::optional<float>& since, int delay) {
        return since ? static_cast<float>(delay) - *since : 0;
    };
    const float rest = std::max(left(pace.sinceLast, config->iv_iv_delay_seconds),
                                left(pace.sinceRewarded, config->rv_iv_delay_seconds));
    if (rest >= static_cast<float>(config->iv_load_buffer)) return;
    allowLoad = false;
    LoadAd();
}

}  // namespace Orvale
