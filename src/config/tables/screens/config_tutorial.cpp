#include "config/tables/screens/config_tutorial.h"

namespace Orvale {

DESCRIBE(TutorialConfig, step, idControl, useCount, delay, showInSecond, isPause, isShowNext, isShowFinger,
         outline, outlineSizeX, outlineSizeY, sideText, sideFinger, sideBtnNext, textPosXScale, textPosYScale,
         arrowPosXScale, arrowPosYScale, showNextScene, isWaitSignalNPC, stringTip, image, des, isBlack)
CONFIG_TABLE(ConfigTutorial)

void ConfigTutorial::OnDataLoaded() {
    RebuildIndexField("idControl");
    RebuildIndexField("step");
    stepEndPhase1 = 0;
}

int ConfigTutorial::GetEndTutoPhaseONE() {
    if (stepEndPhase1) return stepEndPhase1;
    const auto* last = FindFirst([](const auto& row) { return row.des.find("EndPhaseONE") != row.des.npos; });
    if (!last) return GetEndTuto();
    stepEndPhase1 = last->step;
    return stepEndPhase1;
}

}  // namespace Orvale
