/*
 * Decides whether an ad may come between battles, shows it, and loads the next one in time.
 * ShowInterstitialAd has Pace collect the player's state, lets Refuses check it against the remote
 * config, and goes on to ShowNow; ShowInterstitialAdImmediate goes there directly. OnClosed then
 * sets allowLoad, which OnFrame uses up for one load near the end of the pause. Rewarded ads delay
 * these ads too, so the code reads the times and battle checkpoints of both controllers and needs
 * AdVideoManager's instance.
 */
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

// The A/B test "RVRemoveIV" compares two groups of players. In the group "Base" nobody is spared. In the
// other group, a player who has watched 50 rewarded ads after battles no longer sees ads between battles.
bool IsSpared() {
    // The count comes first, so the test group is looked up only for players who have reached the
    // limit. An empty group name counts as not spared.
    if (AdVideoManager::Instance()->AdCountEndBattle() < kManyRewardedAds) return false;
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    return !variant.empty() && variant != "Base";
}

// A moment that has not come yet stays empty instead of becoming 0 seconds, which the cooldown
// rules would take for an ad that has just ended.
std::optional<float> Since(const std::optional<float>& moment) {
    return moment ? std::optional(engine::Time::RealNow() - *moment) : std::nullopt;
}

}  // namespace

// Returns the first reason against an ad, or nothing if one may show. The order decides the
// answer: a buyer or spared player without a network gets SkipAd, not NetworkUnavailable.
std::optional<AdRefusal> InterstitialAdRemoteConfig::Refuses(const AdPace& pace) const {
    using enum ShowAdResult;
    if (pace.hasBought || pace.isSpared) return AdRefusal{SkipAd, "skip ad"};
    if (!pace.hasNetwork) return AdRefusal{NetworkUnavailable, "no internet connection"};

    const int delay = pace.isFirstSession ? iv_first_session_show_delay : iv_show_delay;
    const int battles = pace.isFirstSession ? iv_first_session_finish_levels : iv_finish_levels;
    const bool isFirst = pace.battlesAtLast == 0;  // no interstitial ad has shown in this run
    // A rule that applies refuses the ad if `value` is less than `least`.
    const struct {
        // The first two rules hold only until the first interstitial ad of the run, and the last
        // two only once an ad of their kind has a time. The two in the middle hold from the start.
        bool applies;
        float value;
        int least;
        // Format puts `value` in place of {0} and `least` in place of {1}.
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
    // Reaching the limit is enough. With 5 battles played, 3 at the last ad and iv_iv_delay_levels
    // at 3, the difference 2 refuses the ad; after the sixth battle it is 3 and this rule lets the
    // ad pass.
    for (const auto& rule : rules)
        if (rule.applies && rule.value < static_cast<float>(rule.least))
            return AdRefusal{Cooldown, Format(rule.reason, rule.value, rule.least)};
    return std::nullopt;
}

std::vector<std::string> InterstitialAdController::Units() const {
    return {"5a93d07c1be6f248", "e2078cb41d95f36a", "83f61e0d4c7ab529"};
}
// A first session has a load delay of its own, just as Refuses gives it its own show delay.
float InterstitialAdController::FirstLoadDelay() const {
    return static_cast<float>(DSystem::instance()->userData->isFirstSession
                                  ? config->iv_first_session_load_delay
                                  : config->iv_load_delay);
}

// OnFrame asks this before a timed load, so nothing is loaded there for players who have bought
// something or are spared. The cheap checks stand before the lookup in IsSpared.
bool InterstitialAdController::IsEnable() const {
    return config->iv_enable && DSystem::instance()->userData->purchasedCount <= 0 && !IsSpared();
}

// Gathers all that Refuses needs, so that the rules themselves read no global state. The values
// are a snapshot and have to be taken anew for each request.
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
    // While an ad shows, ShowNow answers with an error, whatever the rules say.
    const auto refusal = IsShowing() ? std::nullopt : config->Refuses(Pace());
    if (refusal)
        Refuse(*refusal, std::move(onResult));
    else
        ShowNow(/*isStandIn=*/false, std::move(onResult));
}

// Skips Refuses, so neither cooldowns nor purchases hold this ad back. A caller that wants those
// rules has to use ShowInterstitialAd.
void InterstitialAdController::ShowInterstitialAdImmediate(OnResult onResult) {
    ShowNow(/*isStandIn=*/true, std::move(onResult));
}

void InterstitialAdController::ShowNow(bool isStandIn, OnResult onResult) {
    // This check has to come before loadImmediate is set, or a refused request would change what
    // happens when the running ad closes.
    if (IsShowing()) return Refuse({ShowAdResult::Error, "error"}, std::move(onResult));
    const std::string* const unit = AdLoader().GetReadyAdUnit();
    // The request doesn't wait for the load. It is answered with NoAdAvailable, and the ad loaded
    // now can serve a later request.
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

// Loads the next ad `iv_load_buffer` seconds before the rules allow an ad again.
void InterstitialAdController::OnFrame() {
    if (!allowLoad) return;
    const std::optional<float>& rewardedAt =
        AdVideoManager::Instance()->rewardedAdController->lastAdShownTime;
    // Before any ad has a time there is no pause to measure, so this function leaves the first
    // load alone.
    if (!(lastAdShownTime || rewardedAt) || !IsEnable()) return;
    const auto endOfPause = [](const std::optional<float>& closedAt, int seconds) {
        return closedAt ? *closedAt + static_cast<float>(seconds) : 0;
    };
    // Refuses demands both pauses, so the later end counts. If the last interstitial ad was at 100
    // with a pause of 60, and the last rewarded ad at 130 with a pause of 90, the ends are 160 and
    // 220. With a buffer of 15, loading starts just after 205. A kind without a time gives 0.
    const float allowedFrom = std::max(endOfPause(lastAdShownTime, config->iv_iv_delay_seconds),
                                       endOfPause(rewardedAt, config->rv_iv_delay_seconds));
    if (engine::Time::RealNow() <= allowedFrom - static_cast<float>(config->iv_load_buffer)) return;
    // Without this, every later frame would call LoadAd again. OnClosed sets it back.
    allowLoad = false;
    LoadAd();
}

}  // namespace Orvale
