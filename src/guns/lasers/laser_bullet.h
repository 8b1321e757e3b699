#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

// A bolt of the gun that fires a fan of lasers (GunType::MultiRayLaser). When the bolt runs into something,
// it hits all that lies on the line from two metres behind that point to two metres ahead.
class LaserBullet : public FiredItem {
    DESCRIBED(FiredItem)
private:
    engine::Routine<> Live() override;
    void OnEnd() override { bolt->SetActive(false); }
    void OnPhysicsStep() override;
    void ShowBolt() const;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;
    bool StrikeAround() const;       // false when nobody and nothing was there
    void HitEffect(bool big) const;  // big for enemies, small for walls

    // The visible bolt. This item itself starts at the player's eye, but the visible bolt leaves the muzzle.
    engine::Ref<engine::SceneObject> bolt;
    float speed = 40;         // metres a second
    float destroyAnyway = 1;  // seconds after which a bolt that has hit nothing ends
    float radius = 0.1f;      // metres

    engine::Vec3 eyeToMuzzle;
    float flown = 0;  // metres
};

}  // namespace Orvale
