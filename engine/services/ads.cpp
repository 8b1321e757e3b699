#include "engine/services/ads.h"

#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/host/script_target.h"

namespace engine {

DESCRIBE(Ads, outcome, seconds, shown)
static const ScriptTarget adsInScripts([] { return &Ads::Current(); });

void Ads::Load(Kind, const std::string& unit, std::function<void(bool)> onEnd) {
    Timer::AfterReal(0, [this, unit, onEnd = std::move(onEnd)] {
        const bool isLoaded = outcome != AdOutcome::NoneAvailable;
        if (isLoaded) loaded.insert(unit);
        onEnd(isLoaded);
    });
}

bool Ads::IsReady(const std::string& unit) const {
    return outcome != AdOutcome::NoneAvailable && loaded.contains(unit);
}

void Ads::Show(const Ad& ad, std::function<void(const Report&)> onStep) {
    constexpr float kForReward = 5, kBetweenBattles = 2;
    ++shown;
    loaded.erase(ad.unit);
    const bool isRewarded = ad.kind == Kind::Rewarded, isUsual = seconds < 0;
    const float usual = WallClock::IsSet() ? 0 : isRewarded ? kForReward : kBetweenBattles;
    const float length = isUsual ? usual : seconds;
    Timer::AfterReal(0, [=, this, outcome = outcome, picture = picture] {
        if (outcome == AdOutcome::Failed) return onStep({AdStep::Failed});
        const auto end = [=](bool isWhole) {
            if (isRewarded && isWhole && outcome == AdOutcome::Watched) onStep({AdStep::Rewarded});
            onStep({AdStep::Hidden});
        };
        onStep({AdStep::Displayed});
        if (picture && length > 0) return picture({ad.kind, length, isUsual && !isRewarded}, end);
        Timer::AfterReal(length, [end] { end(true); });
    });
}

}  // namespace engine
