#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/core/describe.h"
#include "engine/services/service.h"

namespace engine {

DESCRIBED_ENUM(AdOutcome, int, Watched = 0, Closed = 1, NoneAvailable = 2, Failed = 3)

// What becomes of an ad: it shows, has earned its reward, and has gone; or it could not show at all.
DESCRIBED_ENUM(AdStep, int, Displayed = 0, Rewarded = 1, Hidden = 2, Failed = 3)

// Full-screen ads. Each unit holds one that was loaded before. Locally there is always one, and it ends as
// `outcome` says. Without a window, or a picture, nothing is to be seen of it.
class Ads : public Service<Ads> {
    DESCRIBED_RECORD()
public:
    enum class Kind { Interstitial, Rewarded };
    struct Ad {
        Kind kind = Kind::Interstitial;
        std::string unit, placement;
    };
    struct Report {
        AdStep step;
        std::string network = "Local";
        double revenue = 0;  // in US dollars
    };

    virtual void Start(const std::string& userId) { (void)userId; }
    virtual void Load(Kind kind, const std::string& unit, std::function<void(bool isLoaded)> onEnd);
    virtual bool IsReady(const std::string& unit) const;
    virtual void Show(const Ad& ad, std::function<void(const Report&)> onStep);

    // What the game shows in place of a network's ads: for so many seconds, after which one between battles
    // waits to be closed. Tells whether it was shown to its end.
    struct Showing {
        Kind kind;
        float seconds;
        bool waitsToBeClosed;
    };
    std::function<void(const Showing&, std::function<void(bool isWhole)> onEnd)> picture;

    AdOutcome outcome = AdOutcome::Watched;
    float seconds = -1;  // that an ad lasts; below 0: as usual
    int shown = 0;

private:
    std::set<std::string> loaded;
};

}  // namespace engine
