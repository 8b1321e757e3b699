#pragma once

#include <map>

#include "core/singleton_behaviour.h"
#include "services/ads/ad_promise.h"
#include "services/ads/interstitial_ad_controller.h"
#include "services/ads/rewarded_ad_controller.h"

namespace Orvale {

// Shows full-screen ads: rewarded ads, which the player watches for a reward, and interstitial ads, which
// come between battles. Without ads in the game, Instance() is empty. docs/ads.md shows how a button uses
// this class.
class AdVideoManager : public SingletonBehaviour<AdVideoManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using OnResult = AdController::OnResult;  // called once, in a later frame

    engine::Ref<RewardedAdController> rewardedAdController;
    engine::Ref<InterstitialAdController> interstitialAdController;
    std::optional<bool> IsInit;  // empty before the start of the ad network, false during it, true afterwards

    void FirstInit();      // at the start of the game: asks for consent if needed, and starts the ad network
    void InitializeSdk();  // starts the ad network; does nothing if this has already begun
    // Lets ads use the player's data, unless the law demands his consent and he has not given it.
    static void ApplyMetaDataProcessingOptions();

    // Sets the reward that the next ad promises; see AdPromise. Call this before the two functions below.
    void CacheRewardedAds(eTypeLuckyGift type, int value);
    // If the player has earned the reward, `onResult` runs inside a Trade. The reward and the end of the
    // promise are then saved together.
    void ShowRewardedAd(SEGMENT_ID placement, OnResult onResult);
    // Buttons use this function. It does nothing while another ad runs, or if the click was probably meant
    // for another button, which has just been at the same place. `earned` runs when the player has earned the
    // reward. By then the button's screen may have closed.
    static void WatchFor(SEGMENT_ID placement, std::function<void()> earned);
    void ShowInterstitialAd(OnResult onResult);  // only if InterstitialAdRemoteConfig allows an ad now
    bool AdDisplaying() const;                   // true from the request until the ad has closed
    // The place in the game for which a rewarded ad runs; empty if none does.
    std::optional<SEGMENT_ID> CurSegment() const { return curSegment; }

    // Runs when the map appears. If the game was closed during an ad, offers the player his reward now.
    void ReclaimRewardWhenStartGame();

    // How many rewarded ads the player has watched today, by the names of their places (SEGMENT_ID).
    static std::map<std::string, int> DicCountAdToday();
    static void ClearCountAdToday();
    // How many rewarded ads the player has ever watched after battles, except those in the short-time event.
    int AdCountEndBattle() const;
    void SetAdCountEndBattle(int count);

    void LaunchTestSuite();                  // lists the ad units, and whether each has an ad
    void TestShowAds(SEGMENT_ID placement);  // shows a rewarded ad, and then its result

    // ---- For the two controllers
    void StorePromise();  // stores the promise of the ad that begins now
    // Tells analytics what an ad has earned.
    void ImpressionSuccessEvent(const engine::Ads::Ad& ad, const engine::Ads::Report& report);

private:
    void Init() override;
    void ProcessConsent();
    void OnSDKInitSuccess();
    engine::Routine<> OnSDKInitFail();
    void OnRemoteConfigSynced();
    std::optional<AdPromise> Lost() const;  // the promise of an ad during which an earlier run has ended
    engine::Routine<> OfferLost();
    void Settle(SEGMENT_ID placement, ShowAdResult result, const OnResult& onResult);
    static void CountAds(SEGMENT_ID placement);

    std::optional<SEGMENT_ID> curSegment;
    std::optional<AdPromise> promised;  // the promise of the next ad
    std::optional<AdPromise> running;   // the promise of the ad that runs
    bool isPromiseStored = false;       // `running` is in the settings store
    // Whether this run uses units with a bid floor; see AdController. Empty until the first start of the
    // network.
    std::optional<bool> bidFloorSessionFlag;
    int retryCount = 0;  // how often the start of the ad network has failed
};

}  // namespace Orvale
