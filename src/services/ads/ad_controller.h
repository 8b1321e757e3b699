#pragma once

#include <functional>
#include <optional>

#include "engine/scene/component.h"
#include "engine/services/ads.h"
#include "services/ads/tiered_ad_loader.h"
#include "terms/segment_id.h"

namespace Orvale {

// What the two kinds of full-screen ads have in common: rewarded ads, which the player watches for a reward,
// and interstitial ads, which come between battles. An ad is loaded before it is needed. Only one ad of a
// kind shows at a time. Each request to show an ad gets exactly one answer, in a later frame.
//
// The ads come from units of the ad network. A unit can have a bid floor: the lowest price for which it sells
// an ad. TieredAdLoader asks the unit with the highest floor first.
class AdController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using OnResult = std::function<void(ShowAdResult)>;

    // Chooses the units, and returns their ids. Without `useBidFloor` there is only the unit without a floor.
    std::vector<std::string> SetupAdUnits(bool useBidFloor);
    void Init();    // loads the first ad, when the run has lasted for FirstLoadDelay()
    void LoadAd();  // does nothing if an ad is ready or being loaded, or if MayLoad() forbids it
    bool IsShowing() const { return ad.has_value(); }  // from the request until the ad has closed
    // Ends the showing. If the request has no answer yet, the answer is `result`.
    void Close(ShowAdResult result = ShowAdResult::Error);
    TieredAdLoader& AdLoader();  // before SetupAdUnits, this chooses only the unit without a floor

    // Answers a request for which no ad is shown, in the next frame. Also lets the boosters' time go on.
    static void Answer(ShowAdResult result, OnResult onResult);

    // How many main missions and battles of the short-time event had begun in this run when the last ad
    // appeared.
    int lastBattleCheckpoint = 0;
    std::optional<float> lastAdShownTime;  // when the last ad closed, in real seconds of this run
    // For tests: all loads fail, or the loads from the first `SimulateNoFillTiers` units, as if the network
    // had no ad to sell.
    bool SimulateNoFill = false;
    int SimulateNoFillTiers = 0;

protected:
    virtual engine::Ads::Kind Kind() const = 0;
    virtual const char* Tag() const = 0;  // for the log: "rv" for rewarded ads, "iv" for others
    virtual std::vector<std::string> Units() const = 0;  // ids; the highest bid floor comes first
    virtual bool MayLoad() const = 0;          // whether this player may get ads of this kind at all
    virtual float FirstLoadDelay() const = 0;  // seconds from the start of the run
    virtual void OnDisplayed() {}
    virtual void OnClosed() {}

    // Shows the ad that `unit` has loaded. `placement` is the place in the game for which the ad is shown.
    void Show(const std::string& unit, SEGMENT_ID placement, OnResult onResult);

private:
    void LoadAdUnit(const std::string& adUnitId);  // asks only this unit, without regard to the others
    void HandleLoadFailed(const std::string& adUnitId);
    void OnStep(const engine::Ads::Ad& shown, const engine::Ads::Report& report);
    void OnHidden();
    engine::Routine<> WaitForLateReward();

    std::optional<TieredAdLoader> adLoader;
    std::optional<engine::Ads::Ad> ad;  // the ad on screen
    OnResult showAdSubject;             // answers the request for this ad; empty once it has been called
    int retryCount = 0;                 // how often in a row no unit had an ad
    bool isWaitingToReload = false;
};

}  // namespace Orvale
