#pragma once

#include <functional>

#include "terms/equip_type.h"
#include "zombies/gear/equipment.h"

namespace Orvale {

class ZombieBase;

// All that a classic enemy wears and carries, in five slots. No mission fills them.
class ZombieEquipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Rows of ConfigEquipment; 0 for none. Hats and energy shields are not made here.
    struct Kit {
        int shieldId = 0, handWeaponId = 0, eventId = 0;
        EquipmentType eventType = EquipmentType::None;
    };
    void InitEquipment(const Kit& kit, std::function<void(EquipType)> onEquipDestroy, double biashealth);
    void EquipShield(int id, double biashealth);
    void EquipHandWeapon(int id, double biashealth);
    void EquipEnergyShield(int id, double biashealth);

    void BeHit(double damage, EquipType slot, engine::Vec3 pointHit, const PlayerRef& player);
    void BehitForce(EquipType slot, engine::Vec3 pointHit);
    void Remove(const PlayerRef& player, EquipType slot);

    void ActiveEventEquip(bool shown);
    void PlayShieldAnimation(ShieldAnimation anim, float speed);
    void SetShieldSpeed(float speed);
    bool HoldsStick(bool showsEventItem) const;  // a weapon, or a season's thing in its hand
    void DropStick();
    Equipment* Parasite() const {
        return hat && hat->equipmentType == EquipmentType::Parasite ? hat.Get() : nullptr;
    }
    void ActivatedParasite();  // it has raised its host, and is no hat any more

    engine::Ref<Equipment> hat, shield, energyShield, handWeapon, eventHat;
    bool hasHat = false, hasShield = false, hasEnergyShield = false, hasHandWeapon = false,
         hasEventHat = false;

private:
    struct Slot {
        engine::Ref<Equipment>& item;
        bool& isWorn;
    };
    void OnCreate() override;
    Slot SlotOf(EquipType slot);
    bool IsEventItemOnHead() const;
    static engine::Ref<Equipment> Make(int id, engine::SceneObject& parent, std::optional<double> biashealth);
    void Wear(EquipType slot, const engine::Ref<Equipment>& item);
    void TakeOff(EquipType slot);
    void AddBonuses(const Equipment& item, int sign);

    engine::Ref<engine::SceneObject> Head, RightHand, EnergyShieldAnchor;
    engine::Ref<ZombieBase> zombieRoot;
    EquipmentType EventEquiptType = EquipmentType::None;
    std::function<void(EquipType)> OnEquipDestroy;
};

}  // namespace Orvale
