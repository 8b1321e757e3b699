#pragma once

#include "guns/fired/wave_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// A shot of the sound breaker. It bursts where it touches something, and flings the limbs of those it kills.
class SoundBreakerBullet : public WaveItem {
    DESCRIBED(WaveItem)
public:
    // It is pushed along `way`, the harder the longer that is.
    void Init(const FiredShot& fired, const engine::Vec3& way) {
        WaveItem::Init(fired);
        forward = way;
    }

private:
    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

    void CheckHit(engine::Collider& other);
    void HitZb(ZombieBase& zombie);
    void DoExplode();
    void LieStill();
    void BlowUpZombies(ZombieBase& dead);
    engine::Routine<> Fling(ZombieHandle dead);

    // Of its template
    engine::Ref<engine::SceneObject> bulletModel;
    engine::Ref<engine::ParticleSystem> trail;
    engine::TemplateRef vfxExplode;
    float speed = 6;  // newtons for a metre of its way

    engine::Vec3 forward;
    bool hasHitZombie = false, lies = false;
};

}  // namespace Orvale
