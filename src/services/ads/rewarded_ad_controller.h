#pragma once

#include "engine/scene/asset.h"
#include "services/ads/ad_controller.h"

namespace Orvale {

// The fields have the names of the values in the remote config. There, "rv" is a rewarded ad (a video).
class RewardedAdRemoteConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    bool rv_enable = true;
    // When the first ad is loaded, in seconds from the start of the run. The first run of a day has its own
    // value.
    int rv_first_session_load_delay = 5, rv_load_delay = 0;
    // After `rv_show_impr_limit` ads there is a pause of `rv_show_impr_limit_cooldown` seconds.
    int rv_show_impr_limit = 100, rv_show_impr_limit_cooldown = 10;
};

// Ads that the player watches for a reward. If the ad network has no such ad, he sees an interstitial ad,
// which usually comes between battles. If there is none either, he gets the reward without an ad, but at most
// once in 90 seconds.
class RewardedAdController : public AdController {
    DESCRIBED(AdController)
public:
    void ShowRewardedAd(SEGMENT_ID placement, OnResult onResult);

    engine::Ref<RewardedAdRemoteConfig> config;
    int displayCount = 0;  // the number of ads since the last pause

private:
    engine::Ads::Kind Kind() const override { return engine::Ads::Kind::Rewarded; }
    const char* Tag() const override { return "rv"; }
    std::vector<std::string> Units() const override;
    bool MayLoad() const override;
    float FirstLoadDelay() const override;
    void OnDisplayed() override { ++displayCount; }
    void OnClosed() override;

    void ShowOther(OnResult onResult);  // shows an interstitial ad, because no rewarded ad is ready
    float RestOfPause();                // seconds; 0 if there is no pause
    float SinceFreeReward() const;      // seconds since the last reward without an ad

    // When the pause began, and when the player last got a reward without an ad, in real seconds of this run.
    std::optional<float> timeStartCooldown, lastTimeNoAdsAndFreeReward;
};

}  // namespace Orvale
