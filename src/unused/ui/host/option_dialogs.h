#pragma once

#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

// Options, pause and quests as dialogs of the older host, and their controllers.
namespace Orvale {

class OptionController;
class PauseGameUI;

// How the aim follows the finger.
class GuiMovingSettingEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnClick(const std::string& control);  // "BtnOK", or "Type1" to "Type3"

    engine::Ref<engine::Toggle> cbType1, cbType2, cbType3;
};

class GuiMovingSettingController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;

    engine::Ref<GuiMovingSettingEvent> guiEvent;
};

class OptionControllerController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<OptionController> optionController;
};

class PauseGameUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;  // not in the main tutorial
    void Hide(Params params) override;

    engine::Ref<PauseGameUI> pauseGameUI;
};

// Quests can't be skipped any more: it only knows which one it was asked about.
class GuiSkipQuestEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int questId = 0;
    bool isAchievement = false;
};

class GuiSkipQuestController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;  // the quest, and whether it is an achievement
    void Hide(Params params) override;

    engine::Event<const engine::Value&> OnClosed;
    engine::Ref<GuiSkipQuestEvent> guiEvent;
};

// Hides its object from beginners.
class DisableSetting : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
};

}  // namespace Orvale
