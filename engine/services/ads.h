#pragma once

#include <functional>
#include <string>

#include "engine/core/describe.h"
#include "engine/services/service.h"

namespace engine {

DESCRIBED_ENUM(AdOutcome, int, Watched = 0, Closed = 1, NoneAvailable = 2, Failed = 3)

// Full-screen ads. Locally nothing is shown, and each ends as `outcome` says.
class Ads : public Service<Ads> {
    DESCRIBED_RECORD()
public:
    enum class Kind { Interstitial, Rewarded };

    virtual void Start(const std::string& userId) { (void)userId; }
    virtual void Show(Kind kind, const std::string& placement, std::function<void(AdOutcome)> onEnd);

    AdOutcome outcome = AdOutcome::Watched;
    float seconds = 0;  // that an ad lasts
    int shown = 0;
};

}  // namespace engine
