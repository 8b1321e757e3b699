#pragma once

#include <string>

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

// The screen that lies over an opening scene, and no event: black borders, a line of text that appears letter
// by letter, the button that skips the scene, and the fade between two shots.
class CutSceneUIEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void ShowBlackBorder();
    void SetCutSceneDes(const std::string& text);
    void SkipCutScene();
    void HideCutSceneUI();

    void StartTransparent();  // fades to black and back, in a second each
    // Fades the black picture from the opacity `from` to `to`, and then back. If `forward` is false, it only
    // fades back, from `to` to `from`.
    void OpenTransparent(float from, float to, bool forward);

private:
    void TransparentDone();

    engine::Ref<engine::SceneObject> Black, Skipbtn, txtSkip;
    engine::Ref<engine::Image> Transparent;  // the black picture of the fade
    engine::Ref<engine::Label> Discription;
    engine::Tween tweenalpha;
    bool isforward = false;
};

class CutSceneUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;

    engine::Ref<CutSceneUIEvent> cutsceneUIEvent;
};

}  // namespace Orvale
