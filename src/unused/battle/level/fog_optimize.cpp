/*
 * Switches the fog off on low-performance devices and restores the former setting when the
 * component is disabled.
 */
#include "unused/battle/level/fog_optimize.h"

#include "engine/render/environment.h"
#include "engine/scene/scene.h"
#include "game/performance/optimize_controller.h"

namespace Orvale {

DESCRIBE(FogOptimize)

void FogOptimize::OnCreate() {
    const auto environment = engine::FindFirst<engine::Environment>();
    isLow = OptimizeController::GetCurPerformance() == PerformanceType::LOW;
    if (isLow && environment) cachedFog = std::exchange(environment->air.hasFog, false);
}

void FogOptimize::OnDisable() {
    // On other devices cachedFog is still false, and writing it back would switch their fog off.
    if (const auto environment = engine::FindFirst<engine::Environment>(); isLow && environment)
        environment->air.hasFog = cachedFog;
}

}  // namespace Orvale
