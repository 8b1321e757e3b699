#pragma once

#include "guns/fired/fired_item.h"
#include "skills/frame/base_skill.h"

namespace engine {
class ParticleSystem;
class SoundClip;
class SoundSource;
}  // namespace engine

namespace Orvale {

class FastCollider;
class NearFarSound;
class OBThrowByZombie;
class ZombiePartDetectOnHit;

// The flying bee of BeeGun. It flies to the farthest enemy whom its shot has hit, and explodes there. If the
// shot hit nobody, the bee looks for an enemy itself. When an enemy's missile comes near, the bee flies to
// the missile instead.
class BeeGunBeeBullet : public FiredItem {
    DESCRIBED(FiredItem)
public:
    // `aim` is the point to which the bee flies at first, and `hit` are the enemies whom the shot has hit.
    void Init(const FiredShot& fired, const engine::Vec3& aim, const std::vector<ZombieHandle>& hit);

private:
    engine::Routine<> Live() override;
    void OnEnd() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;

    void ChooseTarget();
    void AimAt(const ZombieHandle& zombie);  // an empty handle: no target
    bool ChaseThrown();                      // true when the bee flies to a missile
    void FollowTarget();
    void Move();
    // Moves `point` towards `goal` at the bee's speed, and returns the metres that it has moved.
    float StepTo(engine::Vec3& point, engine::Vec3 goal) const;
    void Explode();
    void HurtAround();
    void ShowTarget(const engine::Ref<FastCollider>& collider) const;  // marks it on the HUD; null: no mark

    // ---- Set by the bee's template
    engine::Ref<engine::SceneObject> mesh;
    engine::Ref<engine::ParticleSystem> trailFx;
    engine::Ref<NearFarSound> humming;
    engine::Ref<engine::SoundSource> audioExplosion;
    std::vector<engine::Ref<engine::SoundClip>> epxlosionClips;
    ShakeCameraData shake;
    float aoeOfExplosion = 5;           // metres around the bee in which its explosion hurts enemies
    float delayDespawn = 3;             // seconds that its smoke and sound go on after the explosion
    float hitTargetDistance = 0.3f;     // metres from the target at which the bee explodes
    float firstPhaseDistance = 0.2f;    // metres that the bee first flies forwards and up
    float beeIdleSpeed = 10;            // metres a second at the start
    float beeAccelerationSpeed = 1.4f;  // the speed grows at a rate of this value cubed, per second
    float radius = 0.15f;               // metres; the bee's body is a ball

    std::vector<ZombieHandle> onsightZombie;  // the enemies whom the shot has hit, the farthest first
    ZombieHandle targetZb;
    engine::Ref<ZombiePartDetectOnHit> targetZbPart;
    engine::Ref<OBThrowByZombie> thrown;  // the missile to which the bee flies, or null
    engine::Vec3 bulletDes;               // where the bee wants to go
    engine::Vec3 currentTargetPoint;      // flies ahead of the bee to `bulletDes`; the bee follows this point
    engine::Vec3 originPos;               // where the bee was when it chose its target
    bool hasPlace = false;                // whether a bee without a target has chosen a place to fly to
    bool hasTouched = false;              // whether the bee has run into something, and explodes
    float beeSpeed = 0;                   // metres a second
    float nullTimer = 0;                  // seconds for which the bee has had no living target
};

}  // namespace Orvale
