#pragma once

#include "guns/broken_thor/broken_thor_sub.h"

namespace Orvale {

// Leaves the muzzle: wandering, lashing, or with all others to where the player aims.
class BrokenThorRayMain final : public BrokenThorRayBase {
public:
    BrokenThorRayMain(BrokenThorController& thor, const engine::TemplateRef& original);

    void Reset();
    void Hide();
    void SetWidth(float times) { obj->SetLocalScale(Vec3::One() * times); }
    void StopTransition() { isTransition = false, transitionTime = 0; }

    void Idle(Vec3 muzzle);
    struct Focus {
        Vec3 from, to;
        ZombiePartDetectOnHit* part = nullptr;
        bool handsOver = false, powerFirstBullet = false;
    };
    void Aim(const Focus& focus, int index);

    void Reflect(bool handsOver, Vec3 normal);
    void RemoveReflect(bool immediately);
    void ReturnToIdle();  // from where the focused ray ended

    BrokenThorSub sub;

private:
    Probe Wander(Vec3 start) override;
    void Randomize() override;
    void SetupTransition();
};

}  // namespace Orvale
