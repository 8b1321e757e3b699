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
    std::optional<bool> IsInit;  // false while it starts

    void FirstInit();                              // once the game is there
    void InitializeSdk();                          // unless it has begun
    static void ApplyMetaDataProcessingOptions();  // as the player has consented

    void CacheRewardedAds(eTypeLuckyGift type, int value);  // what the next ad promises
    // A result that earns the reward comes within a Trade that also strikes the promise.
    void ShowRewardedAd(SEGMENT_ID placement, OnResult onResult);
    // For a button: nothing while another ad runs, or when the click was for another button. `earned` comes
    // at most once, maybe after its screen has gone.
    static void WatchFor(SEGMENT_ID placement, std::function<void()> earned);
    void ShowInterstitialAd(OnResult onResult);
    bool AdDisplaying() const;  // from the request on until it has closed
    std::optional<SEGMENT_ID> CurSegment() const { return curSegment; }  // for which an ad was asked

    // On a map that has come up: offers what an ad there was going to pay when the game ended.
    void ReclaimRewardWhenStartGame();

    // Ads that paid, by the names of their placements.
    static std::map<std::string, int> DicCountAdToday();
    static void ClearCountAdToday();
    int AdCountEndBattle() const;  // at ends of battles, in all
    void SetAdCountEndBattle(int count);

    void LaunchTestSuite();
    void TestShowAds(SEGMENT_ID placement);  // and tells how it went

    // For the controllers.
    void StorePromise();  // an ad begins
    void ImpressionSuccessEvent(const engine::Ads::Ad& ad, const engine::Ads::Report& report);

private:
    void Init() override;
    void ProcessConsent();
    void OnSDKInitSuccess();
    engine::Routine<> OnSDKInitFail();
    void OnRemoteConfigSynced();
    std::optional<AdPromise> Lost() const;  // of an earlier run's ad in this space
    engine::Routine<> OfferLost();
    void Settle(SEGMENT_ID placement, ShowAdResult result, const OnResult& onResult);
    static void CountAds(SEGMENT_ID placement);

    std::optional<SEGMENT_ID> curSegment;
    std::optional<AdPromise> promised, running;  // of the next ad; of this one
    bool isPromiseStored = false;                // that of `running`
    std::optional<bool> bidFloorSessionFlag;
    int retryCount = 0;
};

}  // namespace Orvale
