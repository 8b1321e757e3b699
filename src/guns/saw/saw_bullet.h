#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

class ZombiePartDetectOnHit;

// The blade that the chain-saw gun fires. It cuts the enemy whom it touches and flies on to the next one, up
// to MaxBounceTime times. Then it bursts.
class SawBullet : public FiredItem {
    DESCRIBED(FiredItem)
private:
    static constexpr int MaxBounceTime = 6;

    engine::Routine<> Live() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

    void CutOrGoOn(engine::Collider& other);
    bool Cut(ZombieBase& touched);  // false if the blade has not reached his body yet
    void ShowCut(ZombieBase& touched) const;
    void HitThings(engine::Collider& other) const;  // props, gear, and what enemies have thrown
    void PlaySaw() const;

    void BounceNext();
    engine::Vec3 DirectionToNext() const;
    engine::Vec3 GetRandomVec(engine::Vec3 direction) const;  // turns `direction` a little at random
    void AddForceDir(float strength);  // makes the blade faster, by `strength` metres a second

    // Of its template
    engine::Ref<engine::SceneObject> sawObject, fxHitSpark;
    float Duration = 5, Speed = 20;  // seconds; metres a second
    float ForceMulOnGround = 50;  // metres a second that the shot adds to the speed; a bounce adds `forceMul`
    float ReduceForceMul = 0.05f;  // the part by which each bounce adds less than the one before
    float RandomVecOffset = 20;    // degrees by which a bounce may miss the next enemy
    float PushbackForce = 50;      // how hard a cut pushes the enemy back: 100 is a metre

    engine::Ref<engine::Collider> lastestColli;  // what the blade touched last
    ZombieHandle zb;                             // the enemy to whom `lastestColli` belongs, or nobody
    engine::Ref<ZombiePartDetectOnHit> partHit;  // the part that the last cut has hit
    engine::Vec3 beginMove;                      // where the blade was fired
    float forceMul = 0;                          // metres a second that the last shot or bounce has added
    int bounceTime = 0;                          // the number of bounces
    bool isUncut = false;                        // the blade has touched `zb`, but has not met his body yet
};

}  // namespace Orvale
