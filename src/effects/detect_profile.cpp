#include "effects/detect_profile.h"

#include "engine/scene/scene_object.h"
#include "game/performance/optimize_controller.h"

namespace Orvale {

DESCRIBE(DetectProfile, ListDefault, ListOptimize)

void DetectProfile::OnEnable() {
    const bool isSlow = OptimizeController::GetCurPerformance() == PerformanceType::LOW;
    for (const auto& object : ListOptimize) object->SetActive(isSlow);
    for (const auto& object : ListDefault) object->SetActive(!isSlow);
}

}  // namespace Orvale
