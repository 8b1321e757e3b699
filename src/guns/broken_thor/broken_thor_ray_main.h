#pragma once

#include "guns/broken_thor/broken_thor_sub.h"

namespace Orvale {

// A ray that starts at the gun's muzzle. While the player does not fire, the ray wanders or strikes an enemy
// nearby. While he fires, it goes with all other rays to the point at which he aims.
class BrokenThorRayMain final : public BrokenThorRayBase {
public:
    BrokenThorRayMain(BrokenThorController& thor, const engine::TemplateRef& original);

    void Reset();  // lets the ray wander in new directions
    void Hide();
    void SetWidth(float times) { obj->SetLocalScale(Vec3::One() * times); }
    void StopTransition() {
        isTransition = false;
        transitionTime = 0;
    }

    void Idle(Vec3 muzzle);  // called in each frame in which the player does not fire
    struct Focus {
        Vec3 from, to;
        ZombiePartDetectOnHit* part = nullptr;  // the enemy's part at `to`, or null
        bool handsOver = false;                 // whether the ray moves to `to` in a transition
        bool powerFirstBullet = false;          // whether a card makes this shot stronger
    };
    void Aim(const Focus& focus, int index);  // called in each frame of fire; `index` is the ray's number

    // Shows `sub` at a wall with this normal; with `handsOver` in a transition.
    void Reflect(bool handsOver, Vec3 normal);
    void RemoveReflect(bool immediately);  // hides `sub`, at once or in a transition
    void ReturnToIdle();                   // begins a transition from the place where the focused ray ended

    BrokenThorSub sub;  // goes on from the wall that throws this ray back; hidden without such a wall

private:
    Probe Wander(Vec3 start) override;
    void Randomize() override;
    void SetupTransition();  // begins a transition from the place where `sub` ended
};

}  // namespace Orvale
