/*
 * Registers four hint components with their fields, and destroys the helper of a TutorialAssist,
 * if it has one, on switching off.
 */
#include "unused/tutorial/hints/hint_companions.h"

#include "engine/scene/scene.h"

namespace Orvale {

DESCRIBE(ObjectDisableInTutorial)
DESCRIBE(TutorialAssist, TutorialType, tutoStepShow, goAssist)
DESCRIBE(TutorialAssistCanShow, TutorialType, id)
DESCRIBE(TutorialStepCanShow, TutorialType, idControlNPCNext)

void TutorialAssist::OnDisable() {
    if (goAssist) goAssist->Destroy();
}

}  // namespace Orvale
