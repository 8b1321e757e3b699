#pragma once

#include "guns/fired/wave_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// A shot of the sound breaker, a gun that fires waves of sound. It bursts where it touches something, and
// flings the enemies whom it kills through the air.
class SoundBreakerBullet : public WaveItem {
    DESCRIBED(WaveItem)
public:
    // The shot is pushed along `vector`. The longer the vector is, the harder the push.
    void Init(const FiredShot& fired, const engine::Vec3& vector) {
        WaveItem::Init(fired);
        forward = vector;
    }

private:
    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

    void CheckHit(engine::Collider& other);  // bursts, if `other` stops the shot
    void HitZb(ZombieBase& zombie);          // the direct hit, beside that of the burst
    void DoExplode();
    void LieStill();
    void BlowUpZombies(ZombieBase& dead);  // flings one dead enemy through the air, unless he is a boss
    engine::Routine<> Fling(ZombieHandle dead);

    // Of its template
    engine::Ref<engine::SceneObject> bulletModel;
    engine::Ref<engine::ParticleSystem> trail;
    engine::TemplateRef vfxExplode;
    float speed = 6;  // newtons for each metre of `forward`

    engine::Vec3 forward;
    bool hasHitZombie = false;  // the shot has burst at an enemy, and is over
    bool lies = false;          // the shot has burst on a wall or the ground, and lies there for a moment
};

}  // namespace Orvale
