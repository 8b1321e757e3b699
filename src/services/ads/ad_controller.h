#pragma once

#include <functional>
#include <optional>

#include "engine/scene/component.h"
#include "engine/services/ads.h"
#include "services/ads/tiered_ad_loader.h"
#include "terms/segment_id.h"

namespace Orvale {

// What both kinds of full-screen ads share: they are loaded ahead, one shows at a time, and each request gets one
// answer, in a later frame.
class AdController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using OnResult = std::function<void(ShowAdResult)>;

    void Init(bool useBidFloor);  // loads the first one, after the session's delay
    void LoadAd();                // unless one is there, or comes
    bool IsShowing() const { return static_cast<bool>(showAdSubject); }
    TieredAdLoader& AdLoader() { return *adLoader; }

    int lastBattleCheckpoint = 0;                // battles begun in this run when the last one showed
    std::optional<float> lastAdShownTime;        // real seconds of this run when the last one closed
    bool SimulateNoFill = false;                 // for tests, as when a network has none
    int SimulateNoFillTiers = 0;

protected:
    virtual engine::Ads::Kind Kind() const = 0;
    virtual const char* Tag() const = 0;
    virtual std::vector<std::string> Units() const = 0;  // the dearest first
    virtual bool MayLoad() const = 0;
    virtual float FirstLoadDelay() const = 0;
    virtual void OnClosed() {}

    // False when none is ready. `placement` is what the ad is for, also when it stands in for another kind.
    bool ShowReady(SEGMENT_ID placement, OnResult onResult);
    static void Answer(ShowAdResult result, OnResult onResult);

private:
    void LoadAdUnit(const std::string& adUnitId);
    void HandleLoadFailed(const std::string& adUnitId);
    void OnStep(const engine::Ads::Ad& ad, const engine::Ads::Report& report);
    void Finish(ShowAdResult result);

    std::optional<TieredAdLoader> adLoader;
    OnResult showAdSubject;  // of the ad on screen
    int retryCount = 0;
    bool isWaitingToReload = false;
};

}  // namespace Orvale
