#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"

namespace Orvale {

// The sound and the animation of a new gun level or rank. For a moment the effect blocks all touches, so that
// the player doesn't buy two levels by accident.
class WeaponUpgradeEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float StarEffectTime = 0.175f;  // seconds

    // Also sends `action` as an event, whereupon the shop buys the level or the rank.
    void StartPlayEffectUpgrade(WeaponShopUIAction action);

    // Further animations, which buy nothing. No screen uses them at present.
    void UpdateEffectProcessing();  // two sparks run along their paths
    void PlayStarEffect();
    void FinishUpgradeRank() { Celebrate(); }

private:
    void OnCreate() override;
    void OnDisable() override { seqUpgrade.Complete(); }
    void Celebrate();  // plays the fanfare and the sparks
    engine::Tween RunAlong(engine::CanvasParticles& spark, const engine::SceneObject& path);

    engine::Ref<engine::SceneObject> _black;  // covers the screen and takes all touches
    engine::Ref<engine::SceneObject> _star;
    engine::Ref<engine::SceneObject> _spline1, _spline2;  // two paths; the children are the points of each
    engine::Ref<engine::CanvasParticles> _upgradeFinish, _upgradeProcess1, _upgradeProcess2;
    engine::Ref<engine::Label> txt_UpgradeLevel, txt_Damage;  // the shop's numbers, which grow for a moment
    engine::Colour txt_Damage_NewColor;
    // PlayStarEffect moves the star from the first place to the second, which is its place in the template.
    engine::Vec3 _starStartUpgradePos{568, -152, 0}, _startOriginalPosition;
    float _timeProcessUpgrade = 2;  // seconds that a spark takes for its path
    engine::Tween seqUpgrade;
};

}  // namespace Orvale
