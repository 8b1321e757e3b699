#include "loading/loading.h"

#include "engine/data/wall_clock.h"
#include "loading/loading_manager.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

// Notes the step for crash reports, and how long the load has taken.
void Loading::Update(int step) {
    currentStep = step;
    FirebaseCrashlytics::SetCrashlyticCustomKey("loadingStep", std::to_string(step));
    if (step == 1) manager.startedAt = engine::WallClock::Now();  // so ts_EndLoading begins at about 0
    if (step == 1 || step == kTouchStep) manager.ts_EndLoading = engine::WallClock::Now() - manager.startedAt;
}

}  // namespace Orvale
