#pragma once

#include "zombies/zombie_normal_new.h"

namespace Orvale {

// All that one of the newer enemies carries.
class ZombieEquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<ZombieNormalNew> zombieNormalNew;  // the wearer
};

}  // namespace Orvale
