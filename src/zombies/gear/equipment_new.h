#pragma once

#include "zombies/gear/zombie_equipment_new.h"

namespace Orvale {

enum class GunType : int;

// A thing that one of the newer enemies carries, and that can be shot on its own.
class EquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool IsLive() const = 0;
    // Struck by a bullet, and by anything else. No gear takes damage yet.
    virtual void Behit(PlayerController&, GunType, const BulletHit&, float /*trailSize*/,
                       bool /*powerFirstBullet*/) {}
    virtual void BeHit(double /*damage*/, bool /*powerFirstBullet*/) {}

    engine::Ref<ZombieEquipmentNew> zombieEquipmentNew;
};

}  // namespace Orvale
