#pragma once

#include "guns/fired/fired_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class ZombiePartDetectOnHit;

// A rocket of the rocket launcher. If it has a target, it homes in on the target. Otherwise it follows the
// gun's aim. It bursts when it runs into something or comes near its target, or when its time is over.
class RocketLauncherBullet : public FiredItem {
    DESCRIBED(FiredItem)
public:
    // `part` is the target, or null. The rocket leaves the gun after `seconds`. `number` counts the rockets
    // of a salvo without targets from 0. With a target it is -1 and has no meaning.
    void Init(const FiredShot& fired, const engine::Ref<ZombiePartDetectOnHit>& part, float seconds,
              int number);
    float Delay() const { return delay; }  // seconds from the shot to the launch

private:
    engine::Routine<> Live() override;
    void OnFrame() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;

    void Launch();
    void GoOn(float seconds);                  // moves the rocket by one step of its flight
    void Sway(float distance, float seconds);  // moves the visible rocket; `distance`: metres from the gun
    void Steer(float seconds);                 // turns the rocket to its target, or to where the gun points
    bool IsNearTarget() const;
    void Explosion();
    void HitTarget();                              // the direct hit, beside the blast
    void CheckHeadShot(ZombieBase& zombie) const;  // counts and rewards a hit on the head

    // Of its template
    engine::Ref<engine::SceneObject> bullet;  // the visible rocket, which sways around the real one
    engine::Ref<engine::ParticleSystem> _trail;
    float startspeed = 2, maxspeed = 10,
          accelerate = 5;                        // metres a second, and metres a second in each second
    float destroyTime = 10, destroyAnyway = 10;  // seconds that a rocket lives without a target, and with one
    float distanceexplose = 2;                   // metres from the target at which the rocket bursts
    float sizeOverDistance = 0.2f;  // how much the visible rocket grows with each metre from the gun
    float radius = 0.15f;           // metres around the rocket in which it hits things on its way
    // How far and how fast the visible rocket sways, in the units of `bullet`'s parent.
    float bulletR = 20, bulletS = 50;

    engine::Ref<ZombiePartDetectOnHit> target;
    engine::Vec3 bulletD;         // the direction in which the visible rocket sways
    float delay = 0, speed = 0;   // seconds until the launch; metres a second
    float time = 0;               // seconds since the launch
    int indexBullet = -1;         // Init's `number`
    bool hasTouched = false;      // the rocket has run into something, and bursts
    bool hasReachedBoss = false;  // the target is a part of a boss, and the rocket has touched that boss
};

}  // namespace Orvale
