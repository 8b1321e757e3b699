#pragma once

#include <functional>

#include "terms/equip_type.h"
#include "zombies/gear/equipment.h"

namespace Orvale {

class ZombieBase;

// What a classic enemy wears and carries, in five slots. No mission gives him anything at present: only
// tests call InitEquipment.
class ZombieEquipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Rows of ConfigEquipment; 0 for nothing. Hats and energy shields aren't part of a kit.
    struct Kit {
        int shieldId = 0, handWeaponId = 0, eventId = 0;
        EquipmentType eventType = EquipmentType::None;
    };
    // `biashealth` multiplies the health of the things. `onEquipDestroy` is told when one of them is gone.
    void InitEquipment(const Kit& kit, std::function<void(EquipType)> onEquipDestroy, double biashealth);
    void EquipShield(int id, double biashealth);
    void EquipHandWeapon(int id, double biashealth);
    void EquipEnergyShield(int id, double biashealth);

    void BeHit(double damage, EquipType slot, engine::Vec3 pointHit, const PlayerRef& player);
    void BehitForce(EquipType slot, engine::Vec3 pointHit);  // breaks the thing with one hit
    // Also breaks the thing, and counts this for the player's quests.
    void Remove(const PlayerRef& player, EquipType slot);

    // "Event" stands for things of a season, such as a pumpkin. They are hats, or the right hand holds
    // them. Their slot is EquipType::Pumpkin.
    void ActiveEventEquip(bool shown);  // puts the thing back in its place, and shows or hides it
    void PlayShieldAnimation(ShieldAnimation anim, float speed);
    void SetShieldSpeed(float speed);  // of the shield's clips
    // Whether his hand holds a weapon. With `showsEventItem`, a thing of the season counts, too.
    bool HoldsStick(bool showsEventItem) const;
    void DropStick();  // drops the weapon or, without one, the thing of the season
    Equipment* Parasite() const {
        return hat && hat->equipmentType == EquipmentType::Parasite ? hat.Get() : nullptr;
    }
    void ActivatedParasite();  // the parasite has let the enemy stand up again, and no longer counts as a hat

    // `eventHat` is the thing of the season, also if the hand holds it.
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
    void AddBonuses(const Equipment& item, int sign);  // with a sign of -1, takes them away again

    engine::Ref<engine::SceneObject> Head, RightHand, EnergyShieldAnchor;
    engine::Ref<ZombieBase> zombieRoot;
    EquipmentType EventEquiptType = EquipmentType::None;
    std::function<void(EquipType)> OnEquipDestroy;
};

}  // namespace Orvale
