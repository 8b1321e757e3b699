#pragma once

#include <optional>

#include "terms/damage_type.h"
#include "terms/special_bullet_type.h"

namespace Orvale {

class ZombieBase;
struct AmmoCrateRecord;

// Special ammunition, such as ice or fire. It changes the damage of a hit and can put the enemy under a
// debuff. A new SpecialBullet changes nothing until Refresh loads a type, and gives no debuff until it is
// active. Only skills load special ammunition.
//
//     ice.Refresh(SpecialBulletType::Cryo, 1);
//     ice.SetActive(true);
//     ice.CheckDebuff(zombie);
struct SpecialBullet {
    static const SpecialBullet& None();  // ammunition that changes nothing

    void Refresh(SpecialBulletType type, int level);  // loads a row of ConfigSpecialBullet, inactive at first
    void Refresh(const AmmoCrateRecord& crate);
    void Reset();                                                    // removes the factors and the debuff
    void SetActive(bool active) { isSpecialBulletActive = active; }  // switches only the debuff
    void CheckDebuff(ZombieBase& zombie) const;  // puts the enemy under the debuff, if there is one
    // The damage type with which a plain hit is shown. Empty when the hit keeps its own type.
    std::optional<Orvale::DamageType> ShownDamageType() const;
    // Whether `type` is the damage of incendiary, cryo, corrosive or electric ammunition.
    static bool IsSpecialBulletDamageType(Orvale::DamageType type);

    // Factors for the damage to an enemy's health, armour and energy shield.
    float HealthDmgRate = 1, ArmorDmgRate = 1, EnergyShieldDmgRate = 1;
    Orvale::DebuffType DebuffType = Orvale::DebuffType::None;
    float Duration = 0;       // seconds that the debuff lasts
    float DmgMultiflier = 0;  // the debuff's damage in a second, as a share of the gun's damage
    Orvale::DamageType DamageType = Orvale::DamageType::Normal;
    bool isSpecialBulletActive = false;
};

}  // namespace Orvale
