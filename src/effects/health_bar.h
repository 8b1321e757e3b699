#pragma once

#include <array>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace Orvale {

class MyProgressBar;
class ZombieBase;

// The bars above the head of an enemy or another target that was hit. Values go from 0 for an empty bar to 1
// for a full one. EffectPoolManager keeps one HealthBar for each target, and sets `goStick` before every
// call.
class HealthBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The bars: one for the health, and one for each kind of gear that protects it. No enemy uses `toxic`.
    enum class BarIndex { hp, shield, hat, toxic, energyShield };
    static float& overrideScale();                           // a factor for the size of all health bars
    void SetSize(engine::Vec3 times = engine::Vec3::One());  // `times`: a factor for this object's bars only
    void Resize();                                           // has to be called after `overrideScale` changed

    // The health. If `root` is an enemy, `valueSlider` is ignored, and the bar shows his present health.
    void SetHPZB(float valueSlider, const engine::Ref<engine::SceneObject>& root);
    void SetHPHat(float valueSlider);
    void SetHPShield(float valueSlider) { ShowBar(BarIndex::shield, valueSlider); }
    void SetHPEnergyShield(float valueSlider) { ShowBar(BarIndex::energyShield, valueSlider); }
    void SetHPToxic(float valueSlider);
    void SetHPVictim(float valueSlider);   // the health of somebody whom the player protects
    static void ShowCanvas(bool isShown);  // shows or hides all health bars; hidden ones still change
    // With `force`, each bar stays hidden until it gets a new value. Without it, all bars that were visible
    // come back as soon as one of them gets a new value.
    void HideAll(bool force = false);
    // Gives this object to its pool. Without `isForce`, this does nothing while `_isDespawn` is true.
    void Despawn(bool isForce = false);
    void Reset();  // the next changes are compared with full bars; also restores the usual size
    static void AutoHideSlider(const MyProgressBar& slider);  // hides the foreground of an empty bar

    engine::Ref<engine::SceneObject> goStick;  // the object that was hit
    engine::Ref<MyProgressBar> zombieHP, hatHP, shieldHP, energyShieldHP, toxicHP;

private:
    struct BarState {
        bool show = false;  // stays true while HideAll hides the bar without force
        float value = 1;    // what the bar showed after its last change
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnZombieDespawn();

    MyProgressBar& Bar(BarIndex index) const;
    BarState& State(BarIndex index) { return bars[static_cast<int>(index)]; }
    void ActiveBar(BarIndex index);  // shows the bar, and all bars that HideAll has hidden without force
    void HideBar(BarIndex index);
    void ShowBar(BarIndex index, float value);                         // with 0, hides the bar
    void Bind(const engine::Ref<ZombieBase>& next);                    // sets `zombie`
    void GetStick();                                                   // sets `tempTr`
    void ShowBehitFx(BarIndex index, float oldValue, float newValue);  // shows what the bar has lost

    std::array<BarState, 5> bars;
    engine::Vec3 size = engine::Vec3::One();
    engine::Ref<engine::SceneObject> tempTr;  // the place that the bars follow on the screen
    engine::Ref<engine::SceneObject> _root;   // the object whose health was shown last
    engine::Ref<ZombieBase> zombie;           // the enemy on `_root`; absent for other objects
    float lastShowHp = -1;    // the old value of the bar that changed last; -1 if none has changed yet
    bool _isDespawn = false;  // whether this object has gone back to the pool; only SetHPZB resets this
};

// The stretch that a bar has just lost. It flies up and fades.
class HealthBarBehitFly : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // For a bar that is hidden when it is empty: the stretch stays visible, because it isn't below the bar.
    void Init(const MyProgressBar& bar, float oldValue, float newValue);
    // For a bar that stays visible when it is empty: the stretch moves together with the bar.
    void InitOn(const MyProgressBar& bar, float oldValue, float newValue);
    void Despawn();

private:
    void OnFrame() override;
    void Begin(float oldValue, float newValue);

    engine::Ref<engine::Image> behit;          // the picture of the stretch ("be hit")
    engine::Curve moveYVecCurve, scaleYCurve;  // height and vertical scale over the life, from 0 to 1
    float MoveYMul = 10;                       // pixels for 1 on `moveYVecCurve`
    float Duration = 0.4f;                     // seconds
    float countScale = 0;                      // seconds since the start
};

}  // namespace Orvale
