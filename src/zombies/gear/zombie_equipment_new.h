#pragma once

#include "zombies/zombie_normal_new.h"

namespace Orvale {

class EquipmentNew;

// All that one of the newer enemies carries.
class ZombieEquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<ZombieNormalNew> zombieNormalNew;  // the wearer
    std::map<EquipmentTypeNew, engine::Ref<EquipmentNew>> dicCurEquipmentNew;

    float GetAttackRangeBonus() const { return 0; }  // there are no weapons yet
};

}  // namespace Orvale
