#pragma once

#include "engine/ui/widgets.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

// Counts "3", "2", "1", "FIGHT!" before a squad raid (MissionType::RaidBoss), and then starts the raid's
// clock.
class UIBattleCountdown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide() { Object().SetActive(false); }
    void PlayTween();  // lets the next number fade in, while it shrinks from twice its size

private:
    engine::Routine<> Countdown(int number);

    engine::Ref<engine::Label> label;
};

// Creates, shows and hides the countdown.
class UIBattleCountdownController : public PanelController {
    DESCRIBED(PanelController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    bool isActive = false;  // whether the countdown is shown

private:
    engine::Ref<UIBattleCountdown> raidbossCountdown;
};

}  // namespace Orvale
