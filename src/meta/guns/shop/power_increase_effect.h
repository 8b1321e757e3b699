#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The shop's panel that slides in to count a new power up, and stays in to say what a gun or skin would add.
class PowerIncreaseEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static double ShownPower();  // with the damage booster

    void PlayIncreasePowerEffect();  // when the power is another than at the last call
    void ShowPreview(double increase);
    void HidePreview();

private:
    void OnEnable() override { ResetEffect(); }
    void OnDisable() override { ResetEffect(); }
    void ResetEffect();
    void ShowAsItShouldRest();
    engine::Vec2 HiddenPlace() const;

    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Label> txtMaxPower, txtPowerValue, txtIncreaseValue;
    engine::Ref<engine::SceneObject> imgArrowUp;
    engine::Ref<engine::CanvasParticles> fxUpgradeDamage;
    engine::Colour colIncrease, colPreview;
    double oldGunPower = 0;  // 0: not known yet
    std::optional<double> preview;
    engine::Tween sequenceIncrease;
};

}  // namespace Orvale
