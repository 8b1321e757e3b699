#include "battle/level/unused/level_marks.h"

#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(StepSupport)
DESCRIBE(GunTrainManager)
DESCRIBE(GetPositionInfo)
DESCRIBE(GetPositionInfoRoute)
DESCRIBE(CrateSpawnPoint, SpawnPoint)
DESCRIBE(DynamicOBRandom, preFlix, path, count)
DESCRIBE(NavMeshDistance, source, target, directDistance, groundDistance, Measure)
DESCRIBE(GetStepInfo, stepIndex, positionX, positionY, positionZ, orientationY, orientationOffsetY,
         rotationLimitX, rotationLimitY, quickTurnL, quickTurnM, quickTurnR)

void NavMeshDistance::Measure() {
    directDistance = Distance(source->Position(), target->Position());
    groundDistance = engine::Navigation::Path(source->Position(), target->Position()).Length();
}

void GetStepInfo::OnCreate() {
    engine::log::Info("Awake ==========>");
    engine::log::Info("==========>");
    Object().SetActive(false);
}

}  // namespace Orvale
