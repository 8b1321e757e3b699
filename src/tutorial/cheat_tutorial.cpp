#include "tutorial/cheat_tutorial.h"

#include "core/build_info.h"
#include "engine/scene/scene.h"
#include "tutorial/battle_lesson.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace Orvale {

DESCRIBE(CheatTutorial, canvasGroup, OnButtonCheatTutorial)

void CheatTutorial::OnCreate() {
    if (!BuildInfo::AllowsCheats()) Object().Destroy();
}

void CheatTutorial::OnFrame() {
    const bool isShown = QZ2TutorialController::IsRunning();
    canvasGroup->SetAlpha(isShown ? 1 : 0);
    canvasGroup->SetBlocksTouches(isShown);
}

// When the object of a lesson is switched off, the lesson lets the battle's time and the camera go on.
void CheatTutorial::OnButtonCheatTutorial() {
    if (!QZ2TutorialController::IsRunning()) return;
    QZ2TutorialController::StopTutorial();
    for (const auto& lesson : engine::FindAll<BattleLesson>()) lesson->Object().SetActive(false);
    Object().SetActive(false);
}

}  // namespace Orvale
