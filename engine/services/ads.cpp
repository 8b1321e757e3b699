#include "engine/services/ads.h"

#include "engine/core/timer.h"
#include "engine/host/script_target.h"

namespace engine {

DESCRIBE(Ads, outcome, seconds, shown)
static const ScriptTarget adsInScripts([] { return &Ads::Current(); });

void Ads::Show(Kind, const std::string&, std::function<void(AdOutcome)> onEnd) {
    ++shown;
    Timer::AfterReal(seconds, [onEnd = std::move(onEnd), outcome = outcome] { onEnd(outcome); });
}

}  // namespace engine
