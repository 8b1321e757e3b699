#include "engine/services/ads.h"

#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/host/script_target.h"
#include "engine/services/service_panel.h"

namespace engine {

DESCRIBE(Ads, outcome, seconds, revenue, startFailure, shown, limitsData)
// Scripts can use the members in the service's DESCRIBE list.
static const ScriptTarget adsInScripts([] { return &Ads::Current(); });

void Ads::Start(const std::string&, const std::vector<std::string>& allUnits,
                std::function<void(const std::string&)> onEnd) {
    units = allUnits;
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
    constexpr float kForReward = 5, kBetweenBattles = 2;  // seconds
    const int picture = shown;                            // each ad shows the next picture of the game
    ++shown;
    loaded.erase(ad.unit);
    const bool isRewarded = ad.kind == Kind::Rewarded;
    const bool hasUsualLength = seconds < 0;
    const bool hasWindow = !WallClock::IsSet();  // WallClock is set only in runs without a window
    const float usualInWindow = isRewarded ? kForReward : kBetweenBattles;
    const float usual = hasWindow ? usualInWindow : 0;
    const float length = hasUsualLength ? usual : seconds;
    // With its usual length, an ad between battles stays open until the player closes it.
    const bool waits = hasUsualLength && !isRewarded;
    Timer::AfterReal(0, [=, outcome = outcome, revenue = revenue] {
        if (outcome == AdOutcome::Failed) return onStep({AdStep::Failed});
        onStep({AdStep::Displayed, "Local", revenue});
        if (revenue > 0) onStep({AdStep::PaidFor, "Local", revenue});
        const auto end = [=](bool isWhole) {
            if (isRewarded && isWhole && outcome == AdOutcome::Watched)
                onStep({AdStep::Rewarded, "Local", revenue});
            onStep({AdStep::Hidden, "Local", revenue});
        };
        if (length > 0)
            AdPage::Open(picture, isRewarded, length, waits, end);
        else
            end(/*isWhole=*/true);
    });
}

void Ads::ShowTestSuite() const {
    std::vector<std::string> lines;
    for (const std::string& unit : units) lines.push_back(unit + (IsReady(unit) ? ": ready" : ": no ad"));
    ServiceList::Open("Ad units", lines);
}

}  // namespace engine
