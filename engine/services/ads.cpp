#include "engine/services/ads.h"

#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/host/script_target.h"
#include "engine/services/service_panel.h"

namespace engine {

DESCRIBE(Ads, outcome, seconds, revenue, startFailure, shown, limitsData)
static const ScriptTarget adsInScripts([] { return &Ads::Current(); });

void Ads::Start(const std::string&, const std::vector<std::string>& all,
                std::function<void(const std::string&)> onEnd) {
    units = all;
    Timer::AfterReal(0, [onEnd = std::move(onEnd), failure = startFailure] { onEnd(failure); });
}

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
    const int picture = shown++;
    loaded.erase(ad.unit);
    const bool isRewarded = ad.kind == Kind::Rewarded, isUsual = seconds < 0;
    const float usual = WallClock::IsSet() ? 0 : isRewarded ? kForReward : kBetweenBattles;
    const float length = isUsual ? usual : seconds;
    Timer::AfterReal(0, [=, outcome = outcome, revenue = revenue] {
        if (outcome == AdOutcome::Failed) return onStep({AdStep::Failed});
        onStep({AdStep::Displayed, "Local", revenue});
        if (revenue > 0) onStep({AdStep::PaidFor, "Local", revenue});
        const auto end = [=](bool isWhole) {
            if (isRewarded && isWhole && outcome == AdOutcome::Watched)
                onStep({AdStep::Rewarded, "Local", revenue});
            onStep({AdStep::Hidden, "Local", revenue});
        };
        length > 0 ? AdPage::Open(picture, isRewarded, length, isUsual && !isRewarded, end) : end(true);
    });
}

void Ads::ShowTestSuite() const {
    std::vector<std::string> lines;
    for (const std::string& unit : units) lines.push_back(unit + (IsReady(unit) ? ": ready" : ": no ad"));
    ServiceList::Open("Ad units", lines);
}

}  // namespace engine
