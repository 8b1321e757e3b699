#include "services/ads/rewarded_ad_controller.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(RewardedAdRemoteConfig, rv_enable, rv_first_session_load_delay, rv_load_delay, rv_show_impr_limit,
         rv_show_impr_limit_cooldown)
DESCRIBE(RewardedAdController, config, displayCount)

namespace {

constexpr int kNoticeTitle = 5178, kNoAdText = 5233, kPauseText = 101925;
constexpr float kFreeRewardPause = 90;  // seconds
constexpr StoredDate kLastFreeReward{{"last_time_no_ads_and_free_reward"}, StoredDate::Form::Json};

void Notice(const std::string& text) {
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kNoticeTitle), text, true);
}
void NoticeOfPause(int seconds) { Notice(DUtil::ParseString(kPauseText, seconds)); }

// A moment that lies ahead, after the clock was set back, counts as none.
float SinceFreeReward() {
    const auto last = kLastFreeReward.Get();
    const double since = last ? (engine::WallClock::Now() - *last).TotalSeconds() : kFreeRewardPause;
    return since < 0 ? kFreeRewardPause : static_cast<float>(since);
}

}  // namespace

std::vector<std::string> RewardedAdController::Units() const {
    return {"c41f0a7be2935d16", "7d20e9b35f8ac614", "19e6b4d27ca0f583"};
}
bool RewardedAdController::MayLoad() const {
    return config->rv_enable && !DSystem::instance()->IsSubscriptionAdsOffer();
}
float RewardedAdController::FirstLoadDelay() const {
    return static_cast<float>(DSystem::instance()->userData->isFirstSession ? config->rv_first_session_load_delay
                                                                            : config->rv_load_delay);
}

void RewardedAdController::ShowRewardedAd(SEGMENT_ID placement, OnResult onResult) {
    using enum ShowAdResult;
    const DSystem& game = *DSystem::instance();
    if (!game.isNetworkAvailable()) {
        Notice(DUtil::GetString(kNoAdText));
        return Answer(NetworkUnavailable, onResult);
    }
    if (IsShowing()) return Answer(Error, onResult);
    if (DSystem::instance()->IsSubscriptionAdsOffer()) return Answer(SkipAd, onResult);
    if (!config->rv_enable) {
        Notice(DUtil::GetString(kNoAdText));
        return Answer(NoAdAvailable, onResult);
    }
    if (!AdLoader().GetReadyAdUnit()) return ShowOther(std::move(onResult));
    if (const int left = SecondsOfPause(); left > 0) {
        NoticeOfPause(left);
        return Answer(Cooldown, onResult);
    }
    ++displayCount;
    ShowReady(placement, std::move(onResult));
}

int RewardedAdController::SecondsOfPause() {
    if (displayCount < config->rv_show_impr_limit) return 0;
    const float now = engine::Time::RealNow();
    if (!timeStartCooldown) timeStartCooldown = now;
    const float left = *timeStartCooldown + static_cast<float>(config->rv_show_impr_limit_cooldown) - now;
    if (left > 0) return static_cast<int>(std::ceil(left));
    displayCount = 0;
    timeStartCooldown.reset();
    return 0;
}

void RewardedAdController::ShowOther(OnResult onResult) {
    LoadAd();
    AdVideoManager::Instance()->interstitialAdController->ShowInterstitialAdImmediate([onResult](ShowAdResult result) {
        using enum ShowAdResult;
        if (result == Success || result == SkipAd) return onResult(result);
        if (const float since = SinceFreeReward(); since < kFreeRewardPause) {
            NoticeOfPause(static_cast<int>(std::ceil(kFreeRewardPause - since)));
            return onResult(Cooldown);
        }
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
