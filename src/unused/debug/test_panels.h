#pragma once

#include <array>

#include "engine/render/solids.h"
#include "engine/ui/widgets.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

// Begins the running battle again.
class UIReplay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void OKBtn();
    static void ReplayClick();
};

class UIReplayControl : public PanelController {
    DESCRIBED(PanelController)
    void Show(Params params) override;
};

// Switches parts of a battle's scene and the sound off, to see what they cost.
class UIShowHideModel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void OptionOKBtn();  // applies all, and goes back to the battle

    engine::Ref<engine::SceneObject> goAllZombie, goFence, goGun, goScene;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Toggle> btnzombie, btnfence, btngun, btnwall, btnsoundeff, btnsoundbkg;
};

class UIShowHideModelControl : public PanelController {
    DESCRIBED(PanelController)
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    engine::Ref<engine::SceneObject> goAllZombie, goFence, goGun, goScene;
};

// Sliders for the surface of a gun that turns.
class TestGun : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void TurnOffRotation();

private:
    void OnFrame() override;

    engine::Ref<engine::Solids> MainGun;
    engine::Ref<engine::Slider> hSliderValue, floatShininess, floatReflection;
};

// The parts of a panel for screenshots.
class CaptureUI : public engine::Component {
    DESCRIBED(engine::Component)
    engine::Ref<engine::Label> title, caption;
    engine::Ref<engine::Image> screenshot_bg, screenshot, screenshot_HiQuality;
    engine::Ref<engine::SceneObject> loadingObj;
    bool isCaptureByTrigger = true;
};

}  // namespace Orvale
