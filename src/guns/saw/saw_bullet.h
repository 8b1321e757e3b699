#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

class ZombiePartDetectOnHit;

// A saw blade. It cuts whom it touches, and goes on to the next enemy, up to six times; then it bursts.
class SawBullet : public FiredItem {
    DESCRIBED(FiredItem)
private:
    static constexpr int MaxBounceTime = 6;

    engine::Routine<> Live() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

    void CutOrGoOn(engine::Collider& other);
    bool Cut(ZombieBase& touched);  // false when its way met no part of him
    void ShowCut(ZombieBase& touched) const;
    void HitThings(engine::Collider& other) const;
    void PlaySaw() const;

    void BounceNext();
    engine::Vec3 NextWay() const;
    engine::Vec3 GetRandomVec(engine::Vec3 way) const;
    void AddForceDir(float strength);

    // Of its template
    engine::Ref<engine::SceneObject> sawObject, fxHitSpark;
    float Duration = 5, Speed = 20;  // seconds; metres a second
    float ForceMulOnGround = 50;     // what a throw and the first bounce add to its speed
    float ReduceForceMul = 0.05f;    // by so much each later bounce adds less
    float RandomVecOffset = 20;      // degrees
    float PushbackForce = 50;        // 100 for a metre

    engine::Ref<engine::Collider> lastestColli;
    ZombieHandle zb;  // whom it touched last
    engine::Ref<ZombiePartDetectOnHit> partHit;
    engine::Vec3 beginMove;
    float forceMul = 0;
    int bounceTime = 0;
    bool isUncut = false;  // lastestColli's enemy
};

}  // namespace Orvale
