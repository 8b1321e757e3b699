#pragma once

#include <string_view>
#include "terms/equip_type.h"
#include "zombies/gear/equipment.h"

namespace Orvale {

// All that a classic enemy wears and carries. Nothing fills its slots yet.
class ZombieEquipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BeHit(double /*damage*/, EquipType, engine::Vec3 /*pointHit*/, const PlayerRef&) {}
    void BehitForce(EquipType, engine::Vec3 /*pointHit*/) {}
    void Remove(const PlayerRef&, EquipType) {}
    void ActiveEventEquip(bool /*shown*/) {}
    void PlayShieldAnimation(std::string_view /*anim*/, float /*speed*/) {}
    bool HoldsStick(bool /*wearsPumpkin*/) const { return false; }
    void DropStick() {}  // with the hat of its season
    Equipment* Parasite() const {
        return hat && hat->equipmentType == EquipmentType::Parasite ? hat.Get() : nullptr;
    }

    engine::Ref<Equipment> hat, shield, energyShield, eventHat;
    bool hasHat = false, hasShield = false;
};

}  // namespace Orvale
