#pragma once

#include "guns/fired/fired_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class ZombiePartDetectOnHit;

// A rocket. One with a target homes in on it; any other one follows the gun's aim. Both burst where they run
// into something.
class RocketLauncherBullet : public FiredItem {
    DESCRIBED(FiredItem)
public:
    // `number` counts the rockets of a salvo without targets; it sets how each one lies in the air.
    void Init(const FiredShot& fired, const engine::Ref<ZombiePartDetectOnHit>& part, float seconds,
              int number);
    float Delay() const { return delay; }  // from the shot to its launch

private:
    engine::Routine<> Live() override;
    void OnFrame() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;

    void Launch();
    void GoOn(float seconds);
    void Sway(float distance, float seconds);
    void Steer(float seconds);
    bool IsNearTarget() const;
    void Explosion();
    void HitTarget();
    void CheckHeadShot(ZombieBase& zombie) const;

    // Of its template
    engine::Ref<engine::SceneObject> bullet;  // what is seen, beside the way of the rocket itself
    engine::Ref<engine::ParticleSystem> _trail;
    float startspeed = 2, maxspeed = 10, accelerate = 5;  // metres and seconds
    float destroyTime = 10, destroyAnyway = 10;           // seconds without and with a target
    float distanceexplose = 2;                            // metres before the target
    float sizeOverDistance = 0.2f, radius = 0.15f;
    float bulletR = 20, bulletS = 50;  // how far and how fast it sways, in the units of `bullet`'s parent

    engine::Ref<ZombiePartDetectOnHit> target;
    engine::Vec3 bulletD;  // where it sways to
    float delay = 0, speed = 0, time = 0;
    int indexBullet = -1;
    bool hasTouched = false, hasReachedBoss = false;
};

}  // namespace Orvale
