#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The power panel of the gun shop. When the player's power changes, the panel slides in and counts from the
// old value to the new one. While the shown gun or skin isn't owned, the panel stays in and says what it
// would add.
class PowerIncreaseEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static double ShownPower();  // with the damage booster

    void PlayIncreasePowerEffect();  // does nothing while the power is the same as at the last call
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
    engine::Colour colIncrease, colDecrease, colPreview;
    double oldGunPower = 0;  // at the last call; 0 before the first one
    std::optional<double> preview;
    engine::Tween sequenceIncrease;
};

}  // namespace Orvale
