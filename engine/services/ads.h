#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/services/service.h"

namespace engine {

DESCRIBED_ENUM(AdOutcome, int, Watched = 0, Closed = 1, NoneAvailable = 2, Failed = 3)

// What becomes of an ad: it shows, somebody pays for that, it has earned its reward, and it has gone; or it
// could not show at all. The reward can also be reported late.
DESCRIBED_ENUM(AdStep, int, Displayed = 0, PaidFor = 1, Rewarded = 2, Hidden = 3, Failed = 4)

// Full-screen ads. Each unit holds one that was loaded before. Locally there is always one: the game
// advertises itself. Without a window an ad is over at once, unless a script says how long one lasts.
class Ads : public Service<Ads> {
    DESCRIBED_RECORD()
public:
    DESCRIBED_NESTED_ENUM(Kind, int, Interstitial = 0, Rewarded = 1)
    struct Ad {
        Kind kind = Kind::Interstitial;
        std::string unit, placement;
    };
    struct Report {
        AdStep step;
        std::string network = "Local";
        double revenue = 0;  // in US dollars
        std::string precision = "exact";
    };

    // The answer is empty, or says what went wrong.
    virtual void Start(const std::string& userId, const std::vector<std::string>& units,
                       std::function<void(const std::string& failure)> onEnd);
    virtual void Load(Kind kind, const std::string& unit, std::function<void(bool isLoaded)> onEnd);
    virtual bool IsReady(const std::string& unit) const;
    virtual void Show(const Ad& ad, std::function<void(const Report&)> onStep);
    virtual std::string Country() const { return {}; }  // where it thinks that the player is
    virtual void LimitData(bool isLimited) { limitsData = isLimited; }
    virtual void ShowTestSuite() const;

    AdOutcome outcome = AdOutcome::Watched;
    float seconds = -1;  // that an ad lasts; below 0: as usual
    double revenue = 0;  // of each
    std::string startFailure;
    int shown = 0;
    bool limitsData = false;

private:
    std::vector<std::string> units;
    std::set<std::string> loaded;
};

}  // namespace engine
