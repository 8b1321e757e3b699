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

// An arrow of the charge bow. It sticks in the enemy or thing that it hits, and shocks all enemies around
// until its energy is used up. A fully charged arrow kills every ordinary enemy on its way whom a shot can
// hurt at that moment, and takes his body along. When it stops, each of these enemies sends energy back to
// the bow.
class StaticBowArrow final : public FiredItem {
    DESCRIBED(FiredItem)
public:
    // `isFull`: the bow was fully charged. `isSteered`: the arrow flies where the player looks.
    void Init(const FiredShot& fired, const engine::Ref<StaticBowGun>& bow, bool isFull, bool isSteered);
    bool IsFlying() const { return IsOut() && !stopped; }
    void LetTimeRun();  // ends the slow motion that this arrow has caused

private:
    // A dead enemy whom the arrow takes along.
    struct Dragged {
        ZombieHandle zombie;
        // Moves with the arrow and is tied to the body. Null when the arrow has let go of him.
        engine::Ref<engine::SceneObject> dragger;
        engine::Vec3 from;  // where the arrow hit him
    };
    using Zombies = Targets::Zombies;

    engine::Routine<> Live() override;
    void OnLateFrame() override;
    void OnEnd() override { LetGo(); }
    void LetGo();  // frees all enemies whom the arrow holds or shocks

    // ---- The flight (static_bow_arrow.cpp)
    bool IsExpired() const;
    void FlyOn();
    void LetGoOfTrigger();            // called when the player lets go of the trigger
    void SweepTo(engine::Vec3 next);  // moves the arrow, and hits what is on the way
    void Meet(engine::Collider& other, engine::Vec3 point);
    void MeetZombie(ZombieBase& zombie, engine::Vec3 point);
    // With `isForcedDead` the hit kills, however much health the enemy has.
    void CauseAndShowDamage(ZombieBase& zombie, const ZombiePartDetectOnHit* part, bool isForcedDead);
    void Drag(ZombieBase& zombie, const ZombiePartDetectOnHit* part);
    void DragAlong();
    void SlowDown();
    void StabIntoZombiePart(ZombieBase& zombie, ZombiePartDetectOnHit* part);
    void StabIntoEnvironment(engine::Vec3 point);
    void EndFlight(StaticBowRide::Return how);
    void GatherBonusEnergy();  // sends the energy of killed enemies to the bow
    void DetachParent();       // called when the enemy in whom the arrow sticks is removed
    void SetFree(bool falls);  // lets the arrow fall to the ground, or not
    void ShowFill(float share) const;
    void Sound(const char* name, float pitch = 1) const;

    // ---- The shocks (static_bow_arrow_shocks.cpp)
    void ShockOn();  // called in each frame while the shocks last
    void ShockAround();
    Zombies FindShocked();
    engine::Routine<> DelayShock(ZombieHandle zombie, float seconds, double strength);
    void Shock(ZombieBase& zombie, double strength) const;
    void LinkPartsOf(ZombieBase& boss);  // spans an arc of lightning to each part of the boss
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
    engine::Curve _timeScaleOverTime = engine::Curve::Linear(0.4f, 1);  // the game's speed after each kill

    engine::Ref<StaticBowGun> staticBowGun;
    bool isFullCharge = false;
    bool takesAlong = false;          // the arrow kills ordinary enemies and takes their bodies along
    bool isSteered = false;           // the arrow flies where the player looks
    bool isHeld = false;              // a steered arrow: the player has held the trigger since the shot
    bool stopped = false;             // the arrow sticks in something
    float speed = 0;                  // metres a second
    float travelDistance = 0;         // metres
    float lifetime = 0;               // seconds of flight
    float arrowLifeEndTime = 0;       // when an arrow that sticks in nothing may end, on the game's clock
    engine::Vec3 shotPosition, eye;   // the places of the muzzle and of the view at the shot
    engine::Vec3 way;                 // the direction of the flight
    double sideDamageMultiplier = 1;  // grows by 1 with each enemy whom the arrow takes along
    std::vector<Dragged> draggedZombies;
    SlowMotion slowMotion;
    engine::Tween slowing;

    ZombieHandle mainTarget;                  // the enemy whom the arrow hit last
    engine::Ref<ZombieBase> stuckIn;          // null if the arrow sticks in a thing
    engine::Ref<engine::SceneObject> holder;  // the part of his body in which the arrow sticks
    engine::Rotation turnInHolder;            // how the arrow is turned relative to `holder`

    float activeCounter = 0;                           // seconds that the energy still lasts
    float shockCounter = 0, shockBossPartCounter = 0;  // seconds since the last shock
    // The enemies and the parts of bosses that this arrow has shocked, and goes on shocking.
    std::vector<ZombieHandle> shockedOnceZombies;
    std::vector<engine::Ref<ZombiePartDetectOnHit>> shockedOnceBossPart;
    std::vector<engine::Ref<StaticBowArrowChainingEffect>> chainingEffects;
};

// The energy of an enemy whom an arrow took along, on its way back to the bow.
class StaticBowBonusEnergy final : public FiredItem {
    DESCRIBED(FiredItem)
public:
    // `number` becomes `index`, and `flight` becomes `seconds`.
    void Init(const FiredShot& fired, const engine::Ref<StaticBowGun>& bow, int number, float flight);

private:
    engine::Routine<> Live() override;

    engine::Ref<engine::ParticleSystem> glow;

    engine::Ref<StaticBowGun> staticBowGun;
    int index = 0;      // from 0: the place in the row, if several balls of energy start
    float seconds = 0;  // how long the flight to the bow takes
};

}  // namespace Orvale
