#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

// A bolt of the laser fan. Where it runs into something it strikes whatever lies on four metres of its way.
class LaserBullet : public FiredItem {
    DESCRIBED(FiredItem)
private:
    engine::Routine<> Live() override;
    void OnEnd() override { bolt->SetActive(false); }
    void OnPhysicsStep() override;
    void ShowBolt() const;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;
    bool StrikeAround() const;  // false when nobody and nothing was there
    void HitEffect(bool big) const;

    engine::Ref<engine::SceneObject> bolt;  // what is seen: it leaves the muzzle, not the eye
    float speed = 40, destroyAnyway = 1, radius = 0.1f;

    engine::Vec3 muzzle;  // seen from the eye
    float way = 0;
};

}  // namespace Orvale
