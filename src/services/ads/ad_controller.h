#pragma once

#include <functional>
#include <optional>

#include "engine/scene/component.h"
#include "engine/services/ads.h"
#include "services/ads/tiered_ad_loader.h"
#include "terms/segment_id.h"

namespace Orvale {

// What both kinds of full-screen ads share: they are loaded ahead, one shows at a time, and each request gets
// one answer, in a later frame.
class AdController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using OnResult = std::function<void(ShowAdResult)>;

    std::vector<std::string> SetupAdUnits(bool useBidFloor);  // gives those that it will use
    void Init();                                              // loads the first ad, after the session's delay
    void LoadAd();                                            // unless one is there, or comes
    bool IsShowing() const { return ad.has_value(); }         // or about to
    void Close(ShowAdResult result = ShowAdResult::Error);    // for whoever still waits for the one on screen
    TieredAdLoader& AdLoader();

    static void Answer(ShowAdResult result, OnResult onResult);  // where no ad shows

    int lastBattleCheckpoint = 0;          // battles begun in this run when the last one showed
    std::optional<float> lastAdShownTime;  // real seconds of this run when it closed
    bool SimulateNoFill = false;           // for tests, as when a network has none
    int SimulateNoFillTiers = 0;

protected:
    virtual engine::Ads::Kind Kind() const = 0;
    virtual const char* Tag() const = 0;
    virtual std::vector<std::string> Units() const = 0;  // the dearest first
    virtual bool MayLoad() const = 0;
    virtual float FirstLoadDelay() const = 0;
    virtual void OnDisplayed() {}
    virtual void OnClosed() {}

    // `placement` is what the ad is for.
    void Show(const std::string& unit, SEGMENT_ID placement, OnResult onResult);

private:
    void LoadAdUnit(const std::string& adUnitId);
    void HandleLoadFailed(const std::string& adUnitId);
    void OnStep(const engine::Ads::Ad& shown, const engine::Ads::Report& report);
    void OnHidden();
    engine::Routine<> WaitForLateReward();

    std::optional<TieredAdLoader> adLoader;
    std::optional<engine::Ads::Ad> ad;  // on screen
    OnResult showAdSubject;             // who waits for it
    int retryCount = 0;
    bool isWaitingToReload = false;
};

}  // namespace Orvale
