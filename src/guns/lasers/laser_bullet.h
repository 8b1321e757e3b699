#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

// A bolt of the laser fan. Where it runs into something it strikes whatever lies on four metres of its way.
class LaserBullet : public FiredItem {
    DESCRIBED(FiredItem)
private:
    engine::Routine<> Live() override { co_await engine::Seconds(destroyAnyway); }
    void OnPhysicsStep() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;
    bool StrikeAround() const;  // false when nobody and nothing was there
    void HitEffect(bool big) const;

    float speed = 40, destroyAnyway = 1, radius = 0.1f;
};

}  // namespace Orvale
