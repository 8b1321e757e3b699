#pragma once

#include "zombies/gear/zombie_equipment_new.h"

namespace Orvale {

// A thing that one of the newer enemies carries, and that can be shot on its own.
class EquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool IsLive() const = 0;

    engine::Ref<ZombieEquipmentNew> zombieEquipmentNew;
};

}  // namespace Orvale
