#pragma once

#include <string>

#include "engine/scene/asset.h"
#include "services/ads/ad_controller.h"

namespace Orvale {

// What the rules for ads between battles look at.
struct AdPace {
    bool hasBought = false, isSpared = false;  // by an A/B test, for who watches many ads by himself
    bool hasNetwork = true;
    bool isFirstSession = false;  // of the day
    float sinceStart = 1000;      // real seconds
    int battles = 100;            // begun in this run
    int battlesAtLast = 0, battlesAtRewarded = 0;
    std::optional<float> sinceLast, sinceRewarded;  // real seconds since they closed
};

struct AdRefusal {
    ShowAdResult result;
    std::string reason;  // for the log
};

// Names are those of the remote values.
class InterstitialAdRemoteConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::optional<AdRefusal> Refuses(const AdPace& pace) const;  // nothing when one may show

    bool iv_enable = true;
    // Seconds from the start, and battles begun in this run, before the first one.
    int iv_first_session_load_delay = 0, iv_first_session_show_delay = 0, iv_first_session_finish_levels = 0;
    int iv_load_delay = 0, iv_show_delay = 10, iv_finish_levels = 2;
    int iv_iv_delay_levels = 0, iv_iv_delay_seconds = 60;  // between two of them
    int rv_iv_delay_levels = 0, rv_iv_delay_seconds = 60;  // after one that paid
    int iv_load_buffer = 5;                                // seconds ahead of the next one
    bool ads_bid_floor_android_enable = false;             // dearer units first, for both kinds
};

// Ads between battles.
class InterstitialAdController : public AdController {
    DESCRIBED(AdController)
public:
    // Not for players who have paid, nor for some who watch many ads by themselves.
    bool IsEnable() const;

    void ShowInterstitialAd(OnResult onResult);           // when it is time
    void ShowInterstitialAdImmediate(OnResult onResult);  // whatever the time

    engine::Ref<InterstitialAdRemoteConfig> config;

private:
    engine::Ads::Kind Kind() const override { return engine::Ads::Kind::Interstitial; }
    const char* Tag() const override { return "iv"; }
    std::vector<std::string> Units() const override;
    bool MayLoad() const override { return IsEnable(); }
    float FirstLoadDelay() const override;
    void OnClosed() override;
    void OnFrame() override;
    void ShowNow(bool isStandIn, OnResult onResult);  // for a rewarded ad that there isn't
    void Refuse(const AdRefusal& refusal, OnResult onResult) const;
    AdPace Pace() const;

    bool allowLoad = false;      // the next one is not there yet
    bool loadImmediate = false;  // when the one on screen closes: it stands in for a rewarded ad
};

}  // namespace Orvale
