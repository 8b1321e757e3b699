#pragma once

#include "engine/scene/asset.h"
#include "services/ads/ad_controller.h"

namespace Orvale {

// Names are those of the remote values.
class RewardedAdRemoteConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    bool rv_enable = true;
    int rv_first_session_load_delay = 5, rv_load_delay = 0;          // seconds from the start
    int rv_show_impr_limit = 100, rv_show_impr_limit_cooldown = 10;  // ads, and then seconds
};

// Ads that the player watches for a reward. When there is none, one between battles stands in, and else he
// gets the reward all the same: once in a while.
class RewardedAdController : public AdController {
    DESCRIBED(AdController)
public:
    void ShowRewardedAd(SEGMENT_ID placement, OnResult onResult);

    engine::Ref<RewardedAdRemoteConfig> config;
    int displayCount = 0;  // since the last pause

private:
    engine::Ads::Kind Kind() const override { return engine::Ads::Kind::Rewarded; }
    const char* Tag() const override { return "rv"; }
    std::vector<std::string> Units() const override;
    bool MayLoad() const override;
    float FirstLoadDelay() const override;
    void OnDisplayed() override { ++displayCount; }
    void OnClosed() override;

    void ShowOther(OnResult onResult);
    float RestOfPause();  // seconds; 0: none
    float SinceFreeReward() const;

    // Real seconds of this run.
    std::optional<float> timeStartCooldown, lastTimeNoAdsAndFreeReward;
};

}  // namespace Orvale
