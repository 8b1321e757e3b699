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

// The bars above the head of something that was hit. Values are parts of a full bar. The effect pool keeps
// one set for each object and sets `goStick` before every call.
class HealthBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class BarIndex { hp, shield, hat, toxic, energyShield };
    static float& overrideScale();                           // a share of the size that each has
    void SetSize(engine::Vec3 times = engine::Vec3::One());  // of the usual one
    void Resize();                                           // after another share

    // An enemy's bar shows what is left of his health, whatever the value says.
    void SetHPZB(float valueSlider, const engine::Ref<engine::SceneObject>& root);
    void SetHPHat(float valueSlider);
    void SetHPShield(float valueSlider) { ShowBar(BarIndex::shield, valueSlider); }
    void SetHPEnergyShield(float valueSlider) { ShowBar(BarIndex::energyShield, valueSlider); }
    void SetHPToxic(float valueSlider);
    void SetHPVictim(float valueSlider);
    static void ShowCanvas(bool isShown);  // all bars go on unseen
    void HideAll(bool force = false);      // without force they come back with the next one that is shown
    void Despawn(bool isForce = false);
    void Reset();
    static void AutoHideSlider(const MyProgressBar& slider);  // an empty one shows no foreground

    engine::Ref<engine::SceneObject> goStick;
    engine::Ref<MyProgressBar> zombieHP, hatHP, shieldHP, energyShieldHP, toxicHP;

private:
    struct BarState {
        bool show = false;
        float value = 1;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnZombieDespawn();

    MyProgressBar& Bar(BarIndex index) const;
    BarState& State(BarIndex index) { return bars[static_cast<int>(index)]; }
    void ActiveBar(BarIndex index);
    void HideBar(BarIndex index);
    void ShowBar(BarIndex index, float value);
    void Bind(const engine::Ref<ZombieBase>& next);
    void GetStick();
    void ShowBehitFx(BarIndex index, float oldValue, float newValue);

    std::array<BarState, 5> bars;
    engine::Vec3 size = engine::Vec3::One();
    engine::Ref<engine::SceneObject> tempTr, _root;  // the anchor, and whose hit points were shown last
    engine::Ref<ZombieBase> zombie;
    float lastShowHp = -1;
    bool _isDespawn = false;
};

// The stretch that a bar has just lost, flying off.
class HealthBarBehitFly : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const MyProgressBar& bar, float oldValue, float newValue);
    void InitOn(const MyProgressBar& bar, float oldValue, float newValue);  // of one that stays shown
    void Despawn();

private:
    void OnFrame() override;
    void Begin(float oldValue, float newValue);

    engine::Ref<engine::Image> behit;
    engine::Curve moveYVecCurve, scaleYCurve;
    float MoveYMul = 10;
    float Duration = 0.4f;
    float countScale = 0;
};

}  // namespace Orvale
