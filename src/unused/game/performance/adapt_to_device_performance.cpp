/*
 * Subscribes to the controller's battle event on creation and unsubscribes on destruction. When
 * the event fires, UpdateByPerformance compares the device's current level with the target and
 * acts only on an exact match, so a level below the target changes nothing.
 */
#include "unused/game/performance/adapt_to_device_performance.h"

#include "game/performance/optimize_controller.h"

namespace Orvale {

DESCRIBE(IPerformanceAdaptAction)
DESCRIBE(AdaptToDevicePerformance, adaptType, targetPerformanceType, TargetObject)

void AdaptToDevicePerformance::OnCreate() {
    if (const auto& controller = OptimizeController::Instance())
        controller->OnBattleLoaded.Add(this, &AdaptToDevicePerformance::UpdateByPerformance);
}

void AdaptToDevicePerformance::OnDestroy() {
    // The controller may be gone before this component, hence the check.
    if (const auto& controller = OptimizeController::Instance())
        controller->OnBattleLoaded.Remove(this, &AdaptToDevicePerformance::UpdateByPerformance);
}

void AdaptToDevicePerformance::UpdateByPerformance() {
    if (OptimizeController::GetCurPerformance() != targetPerformanceType) return;
    if (adaptType == PerformanceAdaptType::Disable) {
        Object().SetActive(false);
    } else if (adaptType == PerformanceAdaptType::Destroy) {
        Object().DestroyNow();
    } else if (adaptType == PerformanceAdaptType::SelfAction) {
        // Only this case works on TargetObject, which must be set for it; the others change the
        // component's own object.
        if (const auto action = TargetObject->Get<IPerformanceAdaptAction>()) action->AdaptPerformance();
    }
}

}  // namespace Orvale
