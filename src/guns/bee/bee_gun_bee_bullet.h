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

// A bee on its way. It flies to the farthest enemy whom its shot has hit, else to one whom it finds itself,
// and bursts there. What enemies throw draws it away.
class BeeGunBeeBullet : public FiredItem {
    DESCRIBED(FiredItem)
public:
    void Init(const FiredShot& fired, const engine::Vec3& aim, const std::vector<ZombieHandle>& hit);

private:
    engine::Routine<> Live() override;
    void OnEnd() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;

    void ChooseTarget();
    void AimAt(const ZombieHandle& zombie);
    bool ChaseThrown();  // true when it flies to something that was thrown
    void FollowTarget();
    void Move();
    float StepTo(engine::Vec3& point, engine::Vec3 goal) const;
    void Explode();
    void HurtAround();
    void ShowTarget(const engine::Ref<FastCollider>& collider) const;

    // Of its template
    engine::Ref<engine::SceneObject> mesh;
    engine::Ref<engine::ParticleSystem> trailFx;
    engine::Ref<NearFarSound> humming;
    engine::Ref<engine::SoundSource> audioExplosion;
    std::vector<engine::Ref<engine::SoundClip>> epxlosionClips;
    ShakeCameraData shake;
    float aoeOfExplosion = 5, delayDespawn = 3, hitTargetDistance = 0.3f, firstPhaseDistance = 0.2f;
    float beeIdleSpeed = 10;            // metres a second
    float beeAccelerationSpeed = 1.4f;  // its cube is the gain in a second
    float radius = 0.15f;

    std::vector<ZombieHandle> onsightZombie;
    ZombieHandle targetZb;
    engine::Ref<ZombiePartDetectOnHit> targetZbPart;
    engine::Ref<OBThrowByZombie> thrown;
    engine::Vec3 bulletDes, currentTargetPoint, originPos;
    bool hasPlace = false;  // where it flies to without a target
    bool hasTouched = false;
    float beeSpeed = 0, nullTimer = 0;
};

}  // namespace Orvale
