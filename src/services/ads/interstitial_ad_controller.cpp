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
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

DESCRIBE(InterstitialAdRemoteConfig, iv_enable, iv_first_session_load_delay, iv_first_session_show_delay,
         iv_first_session_finish_levels, iv_load_delay, iv_show_delay, iv_finish_levels, iv_iv_delay_levels,
         iv_iv_delay_seconds, rv_iv_delay_levels, rv_iv_delay_seconds, iv_load_buffer,
         ads_bid_floor_android_enable)
DESCRIBE(InterstitialAdController, config)

using engine::Format;

namespace {

constexpr int kManyRewardedAds = 50;

bool IsSpared() {
    if (AdVideoManager::Instance()->AdCountEndBattle() < kManyRewardedAds) return false;
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    return !variant.empty() && variant != "Base";
}

std::optional<float> Since(const std::optional<float>& moment) {
    return moment ? std::optional(engine::Time::RealNow() - *moment) : std::nullopt;
}

}  // namespace

std::optional<AdRefusal> InterstitialAdRemoteConfig::Refuses(const AdPace& pace) const {
    using enum ShowAdResult;
    if (pace.hasBought || pace.isSpared) return AdRefusal{SkipAd, "skip ad"};
    if (!pace.hasNetwork) return AdRefusal{NetworkUnavailable, "no internet connection"};

    const int delay = pace.isFirstSession ? iv_first_session_show_delay : iv_show_delay;
    const int battles = pace.isFirstSession ? iv_first_session_finish_levels : iv_finish_levels;
    const bool isFirst = pace.battlesAtLast == 0;
    const struct {
        bool counts;
        float value;
        int least;
        const char* reason;
    } rules[] = {{isFirst, pace.sinceStart, delay, "cooldown (time since startup {0} < delay {1})"},
                 {isFirst, static_cast<float>(pace.battles), battles,
                  "wait complete battle (played {0} < required battle {1})"},
                 {true, static_cast<float>(pace.battles - pace.battlesAtLast), iv_iv_delay_levels,
                  "wait complete battle (nextBattlePlayedFromLastIV {0} < iv_iv_delay_levels {1})"},
                 {true, static_cast<float>(pace.battles - pace.battlesAtRewarded), rv_iv_delay_levels,
                  "wait complete battle (nextBattlePlayedFromLastRV {0} < rv_iv_delay_levels {1})"},
                 {pace.sinceLast.has_value(), pace.sinceLast.value_or(0), iv_iv_delay_seconds,
                  "cooldown (delay from last iv {0} < iv_iv_delay_seconds {1})"},
                 {pace.sinceRewarded.has_value(), pace.sinceRewarded.value_or(0), rv_iv_delay_seconds,
                  "cooldown (delay from last rv {0} < rv_iv_delay_seconds {1})"}};
    for (const auto& rule : rules)
        if (rule.counts && rule.value < static_cast<float>(rule.least))
            return AdRefusal{Cooldown, Format(rule.reason, rule.value, rule.least)};
    return std::nullopt;
}

std::vector<std::string> InterstitialAdController::Units() const {
    return {"5a93d07c1be6f248", "e2078cb41d95f36a", "83f61e0d4c7ab529"};
}
float InterstitialAdController::FirstLoadDelay() const {
    return static_cast<float>(DSystem::instance()->userData->isFirstSession
                                  ? config->iv_first_session_load_delay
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

// ---- Showing

void InterstitialAdController::Refuse(const AdRefusal& refusal, OnResult onResult) const {
    engine::log::Info("--> ads: ShowInterstitialAd() return " + refusal.reason);
    Answer(refusal.result, std::move(onResult));
}

void InterstitialAdController::ShowInterstitialAd(OnResult onResult) {
    const auto refusal = IsShowing() ? std::nullopt : config->Refuses(Pace());
    refusal ? Refuse(*refusal, std::move(onResult)) : ShowNow(false, std::move(onResult));
}

void InterstitialAdController::ShowInterstitialAdImmediate(OnResult onResult) {
    ShowNow(true, std::move(onResult));
}

void InterstitialAdController::ShowNow(bool isStandIn, OnResult onResult) {
    if (IsShowing()) return Refuse({ShowAdResult::Error, "error"}, std::move(onResult));
    const std::string* const unit = AdLoader().GetReadyAdUnit();
    if (!unit) {
        LoadAd();
        return Refuse({ShowAdResult::NoAdAvailable, "no ad available"}, std::move(onResult));
    }
    loadImmediate = isStandIn;
    engine::log::Info((isStandIn ? "--> ads: start show (immediate) | " : "--> ads: start show | ") +
                      AdLoader().GetLogInfo(*unit));
    FirebaseCrashlytics::Log("show IV " + AdLoader().GetTierName(*unit));
    Show(*unit, SEGMENT_ID::INTERSTITIAL, std::move(onResult));
}

void InterstitialAdController::OnClosed() {
    allowLoad = true;
    if (std::exchange(loadImmediate, false)) LoadAd();
}

// Loads the next one a little before it may show.
void InterstitialAdController::OnFrame() {
    if (!allowLoad) return;
    const std::optional<float>& rewardedAt =
        AdVideoManager::Instance()->rewardedAdController->lastAdShownTime;
    if (!(lastAdShownTime || rewardedAt) || !IsEnable()) return;
    const auto next = [](const std::optional<float>& closed, int delay) {
        return closed ? *closed + static_cast<float>(delay) : 0;
    };
    const float allowed = std::max(next(lastAdShownTime, config->iv_iv_delay_seconds),
                                   next(rewardedAt, config->rv_iv_delay_seconds));
    if (engine::Time::RealNow() <= allowed - static_cast<float>(config->iv_load_buffer)) return;
    allowLoad = false;
    LoadAd();
}

}  // namespace Orvale
