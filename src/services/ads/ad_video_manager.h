#pragma once

#include <functional>

#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "core/singleton_behaviour.h"
#include "services/ads/interstitial_ad_controller.h"
#include "terms/segment_id.h"

namespace Orvale {

// The game's way to full-screen ads. Absent in a game that has none. There is no pacing and no cap yet.
class AdVideoManager : public SingletonBehaviour<AdVideoManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using OnResult = std::function<void(ShowAdResult)>;  // hears once, in a later frame

    engine::Ref<InterstitialAdController> interstitialAdController;
    bool IsInit = false, AdDisplaying = false;

    void FirstInit();
    void CacheRewardedAds(eTypeLuckyGift type, int value);  // what the next ad promises
    static void ForgetRewardedAds();                        // it has been paid
    void ShowRewardedAd(SEGMENT_ID placement, OnResult onResult);
    // For a button: nothing while another ad runs. `earned` comes at most once, maybe after its screen has
    // gone.
    static void WatchFor(SEGMENT_ID placement, std::function<void()> earned);
    static void ClearCountAdToday();
    void ShowInterstitialAd(OnResult onResult);

    int AdCountEndBattle() const;  // rewarded ads that the player has watched at ends of battles

private:
    void Show(SEGMENT_ID placement, OnResult onResult);
};

}  // namespace Orvale
