#pragma once

#include <span>
#include <string>

#include "engine/core/tween.h"
#include "engine/scene/template.h"
#include "guns/special_gun.h"
#include "guns/static_bow/static_bow_ride.h"

namespace engine {
class Visual;
}

namespace Orvale {

class ChildAnimEventListener;
class StaticBowArrow;
struct BattleEvent;
struct StaticBowLevelRecord;

// Holds one arrow, which charges itself while the bow is in the hands: three seconds make it seven times as
// strong, and then it snaps to ten. A full one is steered as long as the trigger stays pulled, takes along
// whom it kills, and the view rides after it.
class StaticBowGun final : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    static constexpr int CLIP_SIZE = 1;
    static constexpr float START_CHARGE_MULTIPLIER = 1, MAX_CHARGE_MULTIPLIER = 7,
                           FULL_CHARGE_MULTIPLIER = 10;

    int GunType() const override { return engine::Index(Orvale::GunType::StaticBow); }
    void SetupCustomAnim() override;
    void InitFirstTime() override;
    void InitDone() override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void StopFire() override {}
    void SetupMaterial(const engine::Ref<engine::Material>&) override {}
    bool IsWorthAShot() const override { return isFullCharge; }

    bool IsFullCharge() const { return isFullCharge; }
    float ChargedDamageMultiplier() const { return currentChargedDamageMultiplier; }
    void TakeBonusEnergy();  // of one whom an arrow took along
    StaticBowRide& Ride() { return ride; }

private:
    using Effects = std::vector<engine::Ref<engine::ParticleSystem>>;
    struct RecoilStep {
        float y, z, seconds = 1.0f / 30;  // degrees
    };
    static const std::vector<RecoilStep> kShotRecoil, kReloadRecoil;

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override { ride.Update(); }
    void UpdateGun() override;
    void UpdateView() override;
    void RestView() override;
    void OnHandStatus(TwoHandStatus status) override;
    void OnBattleEvent(const BattleEvent& event);
    void OnAnimTrigger(const std::string& name);

    // ---- Its charge
    void StartCharge();
    void ResetChargedDamage();
    void StopCharging();
    void ShowChargeVfx() const;
    void UpdateCharge();
    void SnapToFullCharge();
    void ShowFill(float share) const;

    void UnlockTrigger();
    void ShakeCamera(float degrees, float metres);
    void UpdateSight() const;
    void BlendIdleDirectionAnim();
    void Recoil(std::span<const RecoilStep> steps);

    // ---- Of its template
    engine::TemplateRef _arrowPrefab;
    engine::Ref<engine::Visual> _arrowFillMesh;                       // fills up as the arrow does
    engine::Ref<engine::SceneObject> _arrowFillStart, _arrowFillEnd;  // the spark's way along it
    engine::Ref<engine::ParticleSystem> _arrowFillEffect, _arrowFillDoneEffect, _arrowTrailAEffect,
        _muzzleEffect, _staticEffectCenter, _linkedElectricityEffect, _sight, _sightReadyDelay, _sightReady,
        _arrowBonusEnergyGatherEffect;
    Effects _staticFocusAEffects, _staticFocusBEffects, _stringElectricityEffect;  // charging, charged, both
    engine::Curve _cameraFollowArrowCurve = engine::Curve::EaseInOut();
    float blendFadeLength = 0;

    const StaticBowLevelRecord* abilities = nullptr;
    engine::Ref<ChildAnimEventListener> _animEventListener;
    engine::Ref<StaticBowArrow> newArrow;
    StaticBowRide ride;
    engine::Tween seq, shaking;
    TwoHandStatus gunStatus = TwoHandStatus::None;
    float currentChargedDamageMultiplier = START_CHARGE_MULTIPLIER, chargedDamageCounter = 0;
    float progressionEase = 0;        // how far it is drawn
    float closeness = 0, tremor = 0;  // of the view, which follows that; metres
    float sideDamageMultiplier = 1;   // of the next arrow, from bonus energy
    bool canCharge = false, isFullCharge = false;
    bool chargesSinceStart = false;  // the battle has begun while it came up
    bool hasLocked = false;          // the trigger, until it is let go
    engine::Vec2 lerpCurrentRotVelocity;
};

}  // namespace Orvale
