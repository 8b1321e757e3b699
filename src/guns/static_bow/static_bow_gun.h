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

// The charge bow. It holds one arrow, which charges by itself while the bow is in the hands. Within three
// seconds its damage grows to seven times the usual value, and then jumps to ten times. A fully charged arrow
// takes the enemies along whom it kills. The player steers it as long as he holds the trigger, and the view
// rides after it.
class StaticBowGun final : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    static constexpr int CLIP_SIZE = 1;
    // Factors for the arrow's damage: without charge, just before the full charge, and with the full charge.
    static constexpr float START_CHARGE_MULTIPLIER = 1, MAX_CHARGE_MULTIPLIER = 7,
                           FULL_CHARGE_MULTIPLIER = 10;

    int GunType() const override { return engine::Index(Orvale::GunType::StaticBow); }
    void SetupCustomAnim() override;
    void InitFirstTime() override;
    void InitDone() override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void StopFire() override {}  // each press of the trigger sends just one arrow
    void SetupMaterial(const engine::Ref<engine::Material>&) override {}  // the bow keeps its own material
    bool IsWorthAShot() const override { return isFullCharge; }           // the bot waits for the full charge

    bool IsFullCharge() const { return isFullCharge; }
    float ChargedDamageMultiplier() const { return currentChargedDamageMultiplier; }
    void TakeBonusEnergy();  // the energy of an enemy whom an arrow took along has arrived
    StaticBowRide& Ride() { return ride; }

private:
    using Effects = std::vector<engine::Ref<engine::ParticleSystem>>;
    struct RecoilStep {
        float y, z;  // degrees
        float seconds = 1.0f / 30;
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

    // ---- The charge
    void StartCharge();
    void ResetChargedDamage();  // takes the charge away
    void StopCharging();        // only ends the effects and sounds of the charge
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
    engine::Ref<engine::SceneObject> _arrowFillStart, _arrowFillEnd;  // the spark moves from one to the other
    engine::Ref<engine::ParticleSystem> _arrowFillEffect, _arrowFillDoneEffect, _arrowTrailAEffect,
        _muzzleEffect, _staticEffectCenter, _linkedElectricityEffect, _sight, _sightReadyDelay, _sightReady,
        _arrowBonusEnergyGatherEffect;
    Effects _staticFocusAEffects;      // play while the bow charges
    Effects _staticFocusBEffects;      // play when the bow is fully charged
    Effects _stringElectricityEffect;  // play while the bow charges, and when it is charged
    // Over the time of a ride: how near the view is to the arrow, from 0 at the player to 1 at the arrow.
    engine::Curve _cameraFollowArrowCurve = engine::Curve::EaseInOut();
    float blendFadeLength = 0;  // seconds that the bow takes to lean to another side

    const StaticBowLevelRecord* abilities = nullptr;
    engine::Ref<ChildAnimEventListener> _animEventListener;
    engine::Ref<StaticBowArrow> newArrow;  // the arrow that was fired last
    StaticBowRide ride;
    engine::Tween seq, shaking;  // the movement of the bow (Recoil), and of the view (ShakeCamera)
    TwoHandStatus gunStatus = TwoHandStatus::None;
    float currentChargedDamageMultiplier = START_CHARGE_MULTIPLIER;
    float chargedDamageCounter = 0;  // seconds of charging
    float progressionEase = 0;       // how far the bow is drawn, from 0 to 1
    float closeness = 0;  // how far the view has closed in, from 0 to 1; it follows progressionEase
    float tremor = 0;     // metres by which the view trembles
    float sideDamageMultiplier = 1;  // for the next arrow; grows with bonus energy
    bool canCharge = false, isFullCharge = false;
    bool chargesSinceStart = false;       // the battle began while the bow was raised, and the charge with it
    bool hasLocked = false;               // whether this bow has locked the player's trigger until he lets go
    engine::Vec2 lerpCurrentRotVelocity;  // how fast the player turns, without sudden changes
};

}  // namespace Orvale
