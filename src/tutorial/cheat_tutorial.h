#pragma once

#include "engine/ui/canvas_group.h"

namespace Orvale {

// The button with which developers skip the main tutorial (QZ2TutorialController) and the lesson that runs.
// The button destroys itself in the builds for players.
class CheatTutorial : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnButtonCheatTutorial();

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::CanvasGroup> canvasGroup;
};

}  // namespace Orvale
