#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/tween.h"
#include "game/time_scale_manager.h"
#include "guns/fired/fired_item.h"
#include "guns/static_bow/static_bow_ride.h"

namespace engine {
class ParticleSystem;
class Visual;
}  // namespace engine

namespace Orvale {

class OBThrowByZombie;
class StaticBowArrowChainingEffect;
class StaticBowGun;
class ZombiePartDetectOnHit;

// An arrow of the charge bow. It sticks in whom or what it hits, and shocks all around until it is empty. A
// full one kills and takes along every ordinary enemy on its way whom a shot can hurt then; each of them
// sends energy back to the bow.
class StaticBowArrow final : public FiredItem {
    DESCRIBED(FiredItem)
public:
    void Init(const FiredShot& fired, const engine::Ref<StaticBowGun>& bow, bool isFull, bool isSteered);
    bool IsFlying() const { return IsOut() && !stopped; }
    void LetTimeRun();  // its slow motion ends

private:
    struct Dragged {
        ZombieHandle zombie;
        engine::Ref<engine::SceneObject> dragger;
        engine::Vec3 from;
    };
    using Zombies = Targets::Zombies;

    engine::Routine<> Live() override;
    void OnLateFrame() override;
    void OnEnd() override { LetGo(); }
    void LetGo();  // of everybody

    // ---- Its flight (static_bow_arrow.cpp)
    bool IsExpired() const;
    void FlyOn();
    void LetGoOfTrigger();
    void SweepTo(engine::Vec3 next);
    void Meet(engine::Collider& other, engine::Vec3 point);
    void MeetZombie(ZombieBase& zombie, engine::Vec3 point);
    void CauseAndShowDamage(ZombieBase& zombie, const ZombiePartDetectOnHit* part, bool isForcedDead);
    void Drag(ZombieBase& zombie, const ZombiePartDetectOnHit* part);
    void DragAlong();
    void SlowDown();
    void StabIntoZombiePart(ZombieBase& zombie, ZombiePartDetectOnHit* part);
    void StabIntoEnvironment(engine::Vec3 point);
    void EndFlight(StaticBowRide::Return how);
    void GatherBonusEnergy();
    void DetachParent();
    void SetFree(bool falls);
    void ShowFill(float share) const;
    void Sound(const char* name, float pitch = 1) const;

    // ---- Its shocks (static_bow_arrow_shocks.cpp)
    void ShockOn();
    void ShockAround();
    Zombies FindShocked();
    engine::Routine<> DelayShock(ZombieHandle zombie, float seconds, double strength);
    void Shock(ZombieBase& zombie, double strength) const;
    void LinkPartsOf(ZombieBase& boss);
    void ShockBossParts();
    void ShockObThrowByZombieInRange();
    void SpawnChainingEffect(const ZombieHandle& zombie, const engine::Ref<OBThrowByZombie>& thrown,
                             engine::SceneObject& low, engine::SceneObject& high);
    void MarkKiller(ZombieBase& zombie) const;
    double ShockDamage(double ratio) const;
    void LetGoOfShocked();

    // ---- Of its template
    engine::Ref<engine::SceneObject> _arrowModel, _arrowFillStart, _arrowFillEnd;
    engine::Ref<engine::ParticleSystem> _arrowTrailBEffect, _arrowImpactZombieEffect,
        _arrowImpactEnvironmentEffect, _arrowDissolvingEffect, _arrowFillEffect;
    engine::Ref<engine::Visual> _arrowFillMesh;
    engine::TemplateRef _chainingEffectPrefab, _arrowBonusEnergy;
    engine::Curve _timeScaleOverTime = engine::Curve::Linear(0.4f, 1);  // after each that it takes along

    engine::Ref<StaticBowGun> staticBowGun;
    bool isFullCharge = false, takesAlong = false;
    bool isSteered = false, isHeld = false;  // by the view; as long as the trigger is pulled
    bool stopped = false;                    // it sticks
    float speed = 0, travelDistance = 0, lifetime = 0, arrowLifeEndTime = 0;
    engine::Vec3 shotPosition, eye, way;  // its line: from the muzzle into that of the view
    double sideDamageMultiplier = 1;      // more with everybody whom it takes along
    std::vector<Dragged> draggedZombies;
    SlowMotion slowMotion;
    engine::Tween slowing;

    ZombieHandle mainTarget;
    engine::Ref<ZombieBase> stuckIn;
    engine::Ref<engine::SceneObject> holder;  // the part of him
    engine::Rotation turnInHolder;

    float activeCounter = 0, shockCounter = 0, shockBossPartCounter = 0;
    std::vector<ZombieHandle> shockedOnceZombies;
    std::vector<engine::Ref<ZombiePartDetectOnHit>> shockedOnceBossPart;
    std::vector<engine::Ref<StaticBowArrowChainingEffect>> chainingEffects;
};

// Energy of one whom an arrow took along, on its way to the bow.
class StaticBowBonusEnergy final : public FiredItem {
    DESCRIBED(FiredItem)
public:
    void Init(const FiredShot& fired, const engine::Ref<StaticBowGun>& bow, int number, float flight);

private:
    engine::Routine<> Live() override;

    engine::Ref<engine::ParticleSystem> glow;

    engine::Ref<StaticBowGun> staticBowGun;
    int index = 0;
    float seconds = 0;
};

}  // namespace Orvale
