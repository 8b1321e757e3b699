#pragma once

#include "engine/ui/widgets.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

// "3", "2", "1", "FIGHT!" before a battle of the older raid, whose clock it then starts.
class UIBattleCountdown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide() { Object().SetActive(false); }
    void PlayTween();

private:
    engine::Routine<> Countdown(int number);

    engine::Ref<engine::Label> label;
};

class UIBattleCountdownController : public PanelController {
    DESCRIBED(PanelController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    bool isActive = false;

private:
    engine::Ref<UIBattleCountdown> raidbossCountdown;
};

}  // namespace Orvale
