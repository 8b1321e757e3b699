#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/services/service.h"

namespace engine {

// How an ad of the class Ads, below, ends. Closed: the player closes the ad too early for his reward.
DESCRIBED_ENUM(AdOutcome, int, Watched = 0, Closed = 1, NoneAvailable = 2, Failed = 3)

// What an ad reports, usually in this order. `PaidFor` tells what the ad has earned. `Rewarded` means that
// the player has watched enough for his reward; some ad networks report this only after `Hidden`. An ad that
// could not show reports nothing but `Failed`.
DESCRIBED_ENUM(AdStep, int, Displayed = 0, PaidFor = 1, Rewarded = 2, Hidden = 3, Failed = 4)

// Full-screen ads. The game has several units, which the ad network knows by their ids. A unit holds one ad
// at a time, which has to be loaded before it can show.
//
// This class asks no ad network: its ads are pictures of the game itself. Without a window an ad is over at
// once, unless a script sets `seconds`.
class Ads : public Service<Ads> {
    DESCRIBED_RECORD()
public:
    // Interstitial ads come between battles and give no reward.
    DESCRIBED_NESTED_ENUM(Kind, int, Interstitial = 0, Rewarded = 1)
    struct Ad {
        Kind kind = Kind::Interstitial;
        std::string unit, placement;  // `placement` tells for what the game shows the ad
    };
    struct Report {
        AdStep step;
        std::string network = "Local";
        double revenue = 0;               // in US dollars
        std::string precision = "exact";  // how exactly the ad network knows the revenue
    };

    // `failure` says what went wrong; it is empty when the service has started.
    virtual void Start(const std::string& userId, const std::vector<std::string>& units,
                       std::function<void(const std::string& failure)> onEnd);
    virtual void Load(Kind kind, const std::string& unit, std::function<void(bool isLoaded)> onEnd);
    virtual bool IsReady(const std::string& unit) const;
    virtual void Show(const Ad& ad, std::function<void(const Report&)> onStep);
    virtual std::string Country() const { return {}; }  // the player's country, as the ad network sees it
    // For players who don't allow ads that use their data.
    virtual void LimitData(bool isLimited) { limitsData = isLimited; }
    virtual void ShowTestSuite() const;  // a list of the units, for developers

    // ---- How the ads of this class behave. Scripts and tests set these.
    AdOutcome outcome = AdOutcome::Watched;
    float seconds = -1;        // how long an ad lasts; below 0 it lasts as long as is usual for its kind
    double revenue = 0;        // what each ad earns, in US dollars
    std::string startFailure;  // the `failure` that Start reports

    int shown = 0;  // the number of ads that have been shown
    bool limitsData = false;

private:
    std::vector<std::string> units;
    std::set<std::string> loaded;  // the units that hold an ad
};

}  // namespace engine
