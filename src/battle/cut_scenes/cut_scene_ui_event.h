#pragma once

#include <string>

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

// The screen that lies over an opening scene (not an event, in spite of the name): black borders, a line of
// text that appears letter by letter, the button that skips the scene, and the fade between two shots.
class CutSceneUIEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void ShowBlackBorder();                        // shows the borders and the button
    void SetCutSceneDes(const std::string& text);  // the line of text
    void SkipCutScene();                           // called by the button; ends the scene
    void HideCutSceneUI();

    void StartTransparent();  // fades to black and back, in a second each
    // Changes the opacity of the black picture from `from` to `to` in a second, and then from 1 to 0. If
    // `forward` is false, the opacity only goes back from `to` to `from`.
    void OpenTransparent(float from, float to, bool forward);

private:
    void TransparentDone();

    engine::Ref<engine::SceneObject> Black, Skipbtn, txtSkip;  // the borders, the skip button and its text
    engine::Ref<engine::Image> Transparent;                    // the black picture of the fade
    engine::Ref<engine::Label> Discription;
    engine::Tween tweenalpha;
    bool isforward = false;  // whether the picture gets darker, so that it must fade back afterwards
};

class CutSceneUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;

    engine::Ref<CutSceneUIEvent> cutsceneUIEvent;
};

}  // namespace Orvale
