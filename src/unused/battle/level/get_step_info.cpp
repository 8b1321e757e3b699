/*
 * Describes the numbers of a stand point and, on creation, writes two log lines and switches the
 * object off.
 */
#include "unused/battle/level/get_step_info.h"

#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(GetStepInfo, stepIndex, positionX, positionY, positionZ, orientationY, orientationOffsetY,
         rotationLimitX, rotationLimitY, quickTurnL, quickTurnM, quickTurnR)

void GetStepInfo::OnCreate() {
    engine::log::Info("Awake ==========>");
    engine::log::Info("==========>");
    Object().SetActive(false);
}

}  // namespace Orvale
