#pragma once

#include <string>

#include "engine/scene/asset.h"
#include "services/ads/ad_controller.h"

namespace Orvale {

// Everything that decides whether an ad may come between two battles. "Interstitial" stands for such an ad,
// and "rewarded" for an ad that the player has watched for a reward. The default values allow an ad.
struct AdPace {
    bool hasBought = false;  // the player has ever paid real money
    // The player watches so many rewarded ads that an A/B test shows him no interstitial ads.
    bool isSpared = false;
    bool hasNetwork = true;
    bool isFirstSession = false;  // this is the first run of the day
    float sinceStart = 1000;      // real seconds since the start of the run
    // How many main missions and battles of the short-time event have begun in this run.
    int battles = 100;
    // `battles` when the last interstitial ad and the last rewarded ad appeared; 0 if there was none.
    int battlesAtLast = 0, battlesAtRewarded = 0;
    std::optional<float> sinceLast, sinceRewarded;  // real seconds since these two ads closed; empty if none
};

struct AdRefusal {
    ShowAdResult result;
    std::string reason;  // for the log
};

// The rules for ads between battles. The fields have the names of the values in the remote config. There,
// "iv" is an interstitial ad, "rv" a rewarded ad (a video), and "levels" are battles.
class InterstitialAdRemoteConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::optional<AdRefusal> Refuses(const AdPace& pace) const;  // empty if an ad may show

    bool iv_enable = true;  // if false, no ad is loaded, so none can show
    // For the first ad of a run: the seconds until it may be loaded, the seconds until it may show, and how
    // many battles must have begun (not finished) by then. The first run of a day has values of its own.
    int iv_first_session_load_delay = 0, iv_first_session_show_delay = 0, iv_first_session_finish_levels = 0;
    int iv_load_delay = 0, iv_show_delay = 10, iv_finish_levels = 2;
    // The least number of battles and seconds since the last interstitial ad, and since the last rewarded ad.
    int iv_iv_delay_levels = 0, iv_iv_delay_seconds = 60;
    int rv_iv_delay_levels = 0, rv_iv_delay_seconds = 60;
    int iv_load_buffer = 5;  // the next ad is loaded this many seconds before it may show
    // Whether the game uses units with a bid floor (see AdController). This also applies to rewarded ads.
    bool ads_bid_floor_android_enable = false;
};

// Ads between battles. The game asks for such an ad when it loads the map after a main mission.
class InterstitialAdController : public AdController {
    DESCRIBED(AdController)
public:
    // False if `iv_enable` is false, for players who have ever paid, and for players whom an A/B test spares
    // because they have watched many rewarded ads.
    bool IsEnable() const;

    void ShowInterstitialAd(OnResult onResult);           // only if the rules of `config` allow an ad now
    void ShowInterstitialAdImmediate(OnResult onResult);  // ignores these rules; replaces a rewarded ad

    engine::Ref<InterstitialAdRemoteConfig> config;

private:
    engine::Ads::Kind Kind() const override { return engine::Ads::Kind::Interstitial; }
    const char* Tag() const override { return "iv"; }
    std::vector<std::string> Units() const override;
    bool MayLoad() const override { return IsEnable(); }
    float FirstLoadDelay() const override;
    void OnClosed() override;
    void OnFrame() override;
    void ShowNow(bool isStandIn, OnResult onResult);  // `isStandIn`: in place of a rewarded ad
    void Refuse(const AdRefusal& refusal, OnResult onResult) const;
    AdPace Pace() const;

    bool allowLoad = false;      // whether an ad has closed and the load of the next ad has not begun
    bool loadImmediate = false;  // the ad on screen replaces a rewarded ad, so the next one is loaded at once
};

}  // namespace Orvale
