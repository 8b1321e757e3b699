#pragma once

#include <optional>

#include "terms/damage_type.h"
#include "terms/special_bullet_type.h"

namespace Orvale {

class ZombieBase;
struct AmmoCrateRecord;

// What the ammunition of a gun or a skill makes of a hit. It is neutral until it is loaded, and puts enemies
// under its debuff once it is active. Only skills load any.
//
//     ice.Refresh(SpecialBulletType::Cryo, 1);
//     ice.SetActive(true);
//     ice.CheckDebuff(zombie);
struct SpecialBullet {
    static const SpecialBullet& None();

    void Refresh(SpecialBulletType type, int level);  // a row of ConfigSpecialBullet
    void Refresh(const AmmoCrateRecord& crate);
    void Reset();
    void SetActive(bool active) { isSpecialBulletActive = active; }
    void CheckDebuff(ZombieBase& zombie) const;
    std::optional<Orvale::DamageType> ShownDamageType() const;  // in place of a plain hit's
    static bool IsSpecialBulletDamageType(Orvale::DamageType type);

    float HealthDmgRate = 1, ArmorDmgRate = 1, EnergyShieldDmgRate = 1;
    Orvale::DebuffType DebuffType = Orvale::DebuffType::None;
    float Duration = 0;       // of the debuff
    float DmgMultiflier = 0;  // the share of the gun's damage that it does in a second
    Orvale::DamageType DamageType = Orvale::DamageType::Normal;
    bool isSpecialBulletActive = false;
};

}  // namespace Orvale
