#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The power panel of the gun shop. When the player's power changes, the panel slides in and counts from the
// old value to the new one. While the player looks at a gun or skin that he doesn't own, the panel stays
// visible and tells how much power the gun or skin would add.
class PowerIncreaseEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static double ShownPower();  // the player's power, with the damage booster if it is active

    void PlayIncreasePowerEffect();     // does nothing while the power is the same as at the last call
    void ShowPreview(double increase);  // `increase` is what the shown gun or skin would add
    void HidePreview();

private:
    void OnEnable() override { ResetEffect(); }
    void OnDisable() override { ResetEffect(); }
    void ResetEffect();                // stops the animation and hides the panel
    void ShowPreviewOrHide();          // hides the panel if there is no `preview`
    engine::Vec2 HiddenPlace() const;  // to the left of the panel's usual place

    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Label> txtMaxPower;  // in spite of its name the panel's caption
    engine::Ref<engine::Label> txtPowerValue, txtIncreaseValue;
    engine::Ref<engine::SceneObject> imgArrowUp;
    engine::Ref<engine::CanvasParticles> fxUpgradeDamage;
    engine::Colour colIncrease, colDecrease, colPreview;
    double oldGunPower = 0;         // the power at the last PlayIncreasePowerEffect; 0 before the first
    std::optional<double> preview;  // the argument of ShowPreview; none after HidePreview
    engine::Tween sequenceIncrease;
};

}  // namespace Orvale
