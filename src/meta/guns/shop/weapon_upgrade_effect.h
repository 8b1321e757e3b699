#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"

namespace Orvale {

// What a new level or rank looks and sounds like. It takes all touches for a moment, so that a finger that
// bounces buys only one.
class WeaponUpgradeEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float StarEffectTime = 0.175f;

    void StartPlayEffectUpgrade(WeaponShopUIAction action);  // tells the shop to make it, once

    // Ornaments that a template can play. They buy nothing.
    void UpdateEffectProcessing();  // two sparks run along their paths
    void PlayStarEffect();
    void FinishUpgradeRank() { Celebrate(); }

private:
    void OnCreate() override;
    void OnDisable() override { seqUpgrade.Complete(); }
    void Celebrate();
    engine::Tween RunAlong(engine::CanvasParticles& spark, const engine::SceneObject& path);

    engine::Ref<engine::SceneObject> _black, _star, _spline1, _spline2;
    engine::Ref<engine::CanvasParticles> _upgradeFinish, _upgradeProcess1, _upgradeProcess2;
    engine::Ref<engine::Label> txt_UpgradeLevel, txt_Damage;
    engine::Colour txt_Damage_NewColor;
    engine::Vec3 _starStartUpgradePos{568, -152, 0}, _startOriginalPosition;
    float _timeProcessUpgrade = 2;
    engine::Tween seqUpgrade;
};

}  // namespace Orvale
