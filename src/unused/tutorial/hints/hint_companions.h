// What a template may carry beside a hint node, to tell in which tutorial and at which step its object has a
// part.
#pragma once

#include "engine/scene/component.h"
#include "tutorial/d_tutorial_manager.h"

namespace Orvale {

class ObjectDisableInTutorial : public engine::Component {
    DESCRIBED(engine::Component)
};

// Takes its helping object with it when it is switched off.
class TutorialAssist : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DTutorialManager::TutorialType TutorialType{};
    int tutoStepShow = 0;
    engine::Ref<engine::SceneObject> goAssist;

private:
    void OnDisable() override;
};

class TutorialAssistCanShow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DTutorialManager::TutorialType TutorialType{};
    int id = 0;
};

class TutorialStepCanShow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DTutorialManager::TutorialType TutorialType{};
    int idControlNPCNext = 0;
};

}  // namespace Orvale
