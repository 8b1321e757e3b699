#include "services/ads/rewarded_ad_controller.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(RewardedAdRemoteConfig, rv_enable, rv_first_session_load_delay, rv_load_delay, rv_show_impr_limit,
         rv_show_impr_limit_cooldown)
DESCRIBE(RewardedAdController, config, displayCount)

namespace {

constexpr int kPauseText = 101925;      // "The next ad is ready in {0} s."
constexpr float kFreeRewardPause = 90;  // seconds between two rewards without an ad
// The time of the last reward without an ad is also stored, so that a new start of the game doesn't end the
// pause.
constexpr StoredDate kLastFreeReward{{"last_time_no_ads_and_free_reward"}, StoredDate::Form::Json};

void TellOfAds(const std::string& text) { DMessageBox::Tell(text, /*showCloseBtn=*/true); }
void TellOfPause(float seconds) { TellOfAds(DUtil::ParseString(kPauseText, static_cast<int>(seconds))); }

}  // namespace

std::vector<std::string> RewardedAdController::Units() const {
    return {"c41f0a7be2935d16", "7d20e9b35f8ac614", "19e6b4d27ca0f583"};
}
bool RewardedAdController::MayLoad() const {
    return config->rv_enable && !DSystem::instance()->IsSubscriptionAdsOffer();
}
float RewardedAdController::FirstLoadDelay() const {
    return static_cast<float>(DSystem::instance()->userData->isFirstSession
                                  ? config->rv_first_session_load_delay
                                  : config->rv_load_delay);
}

void RewardedAdController::ShowRewardedAd(SEGMENT_ID placement, OnResult onResult) {
    using enum ShowAdResult;
    DSystem& game = *DSystem::instance();
    if (!game.isNetworkAvailable()) {
        TellOfAds(DUtil::GetString(SharedText::kNothingComesThrough));  // "No connection right now. …"
        return Answer(NetworkUnavailable, onResult);
    }
    if (IsShowing()) {
        engine::log::Info("--> ads: ShowRewardedAd() return error");
        return Answer(Error, onResult);
    }
    // The player has bought days without ads. He gets the reward at once.
    if (game.IsSubscriptionAdsOffer()) return Answer(SkipAd, onResult);
    if (!config->rv_enable) {  // the player sees the same message as without a network
        TellOfAds(DUtil::GetString(SharedText::kNothingComesThrough));
        engine::log::Info("--> ads: config rv_enable = false");
        return Answer(NoAdAvailable, onResult);
    }
    const std::string* const unit = AdLoader().GetReadyAdUnit();
    if (!unit) return ShowOther(std::move(onResult));
    const float restOfPause = RestOfPause();
    if (restOfPause > 0) {
        TellOfPause(restOfPause);
        return Answer(Cooldown, onResult);
    }
    if (placement >= SEGMENT_ID::TOTAL) {  // not a place in the game
        engine::log::Info("--> ads: PlacementCapped");
        return Answer(PlacementCapped, onResult);
    }
    engine::log::Info(engine::Format("--> ads: start show | {0} | placement = {1}",
                                     AdLoader().GetLogInfo(*unit), placement));
    FirebaseCrashlytics::Log(engine::Format("show ads: {0} {1}", placement, AdLoader().GetTierName(*unit)));
    Show(*unit, placement, std::move(onResult));
}

// Usually OnClosed begins the pause, after the last ad that the limit allows. The pause begins here if the
// remote config has lowered the limit since then.
float RewardedAdController::RestOfPause() {
    if (displayCount < config->rv_show_impr_limit) return 0;
    const float now = engine::Time::RealNow();
    if (!timeStartCooldown) timeStartCooldown = now;
    const float rest = *timeStartCooldown + static_cast<float>(config->rv_show_impr_limit_cooldown) - now;
    if (rest > 0) return rest;
    displayCount = 0;
    timeStartCooldown.reset();
    return 0;
}

// If the stored time lies in the future, the player has set the clock back. Then the pause counts as over, as
// it does when nothing is stored.
float RewardedAdController::SinceFreeReward() const {
    if (lastTimeNoAdsAndFreeReward) return engine::Time::RealNow() - *lastTimeNoAdsAndFreeReward;
    const auto stored = kLastFreeReward.Get();
    if (!stored) return kFreeRewardPause;
    const double since = (engine::WallClock::Now() - *stored).TotalSeconds();
    return since < 0 ? kFreeRewardPause : static_cast<float>(since);
}

// Shows an ad of the kind that comes between battles, or gives the reward without an ad.
void RewardedAdController::ShowOther(OnResult onResult) {
    LoadAd();
    const auto& other = AdVideoManager::Instance()->interstitialAdController;
    other->ShowInterstitialAdImmediate([self = engine::Ref(this), onResult](ShowAdResult result) {
        using enum ShowAdResult;
        if (!self) return;
        if (result == Success || result == SkipAd) return onResult(result);
        const float restOfPause = kFreeRewardPause - self->SinceFreeReward();
        if (restOfPause > 0) {
            TellOfPause(restOfPause);
            return onResult(Cooldown);
        }
        // The player gets the reward without an ad.
        self->lastTimeNoAdsAndFreeReward = engine::Time::RealNow();
        kLastFreeReward.Set(engine::WallClock::Now());
        onResult(SkipAd);
    });
}

void RewardedAdController::OnClosed() {
    if (displayCount >= config->rv_show_impr_limit && !timeStartCooldown)
        timeStartCooldown = engine::Time::RealNow();
    LoadAd();
}

}  // namespace Orvale
