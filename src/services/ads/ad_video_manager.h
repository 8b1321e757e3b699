#pragma once

#include <map>

#include "core/singleton_behaviour.h"
#include "services/ads/ad_promise.h"
#include "services/ads/interstitial_ad_controller.h"
#include "services/ads/rewarded_ad_controller.h"

namespace Orvale {

// The game's way to full-screen ads. Absent in a game that has none.
class AdVideoManager : public SingletonBehaviour<AdVideoManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using OnResult = AdController::OnResult;  // hears once, in a later frame

    engine::Ref<RewardedAdController> rewardedAdController;
    engine::Ref<InterstitialAdController> interstitialAdController;
    bool IsInit = false, AdDisplaying = false;

    void FirstInit();
    void CacheRewardedAds(eTypeLuckyGift type, int value);  // what the next ad promises
    // A result that earns the reward comes within a Trade that also strikes the promise.
    void ShowRewardedAd(SEGMENT_ID placement, OnResult onResult);
    // For a button: nothing while another ad runs. `earned` comes at most once, maybe after its screen has
    // gone.
    static void WatchFor(SEGMENT_ID placement, std::function<void()> earned);
    void ShowInterstitialAd(OnResult onResult);

    // On the first map of a run: offers what an ad was going to pay when the game ended.
    void ReclaimRewardWhenStartGame();

    // Ads that paid, by the names of their placements.
    static std::map<std::string, int> DicCountAdToday();
    static void ClearCountAdToday();
    int AdCountEndBattle() const;  // at ends of battles, in all

private:
    void Init() override;
    static void CountAds(SEGMENT_ID placement);

    std::optional<AdPromise> promised, lost;  // of the next ad; of one that the last run did not see to its end
};

}  // namespace Orvale
