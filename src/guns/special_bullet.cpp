#include "guns/special_bullet.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_special_bullet.h"
#include "skills/ammunition/ammo_debuffs.h"

namespace Orvale {

const SpecialBullet& SpecialBullet::None() {
    static const SpecialBullet neutral;
    return neutral;
}

void SpecialBullet::Refresh(SpecialBulletType type, int level) {
    const SpecialBulletRecord* row = ConfigManager::instance()->configSpecialBullet()->Get(type, level);
    if (!row) return Reset();
    // The row's healthDmgRate is ignored on purpose: damage to health always stays as it is.
    *this = {.ArmorDmgRate = row->armorDmgRate,
             .EnergyShieldDmgRate = row->energyShieldDmgRate,
             .DebuffType = Orvale::DebuffType{row->debuffType},
             .Duration = row->duration,
             .DmgMultiflier = row->dotMultiflier,
             .DamageType = AmmoDebuffs::DamageTypeOf(type)};
}

void SpecialBullet::Refresh(const AmmoCrateRecord& crate) {
    Refresh(SpecialBulletType{crate.type}, crate.level);
}

void SpecialBullet::Reset() {
    HealthDmgRate = ArmorDmgRate = EnergyShieldDmgRate = 1;
    DebuffType = Orvale::DebuffType::None;
}

void SpecialBullet::CheckDebuff(ZombieBase& zombie) const {
    if (isSpecialBulletActive && DebuffType != Orvale::DebuffType::None)
        AmmoDebuffs::instance()->AddZombie(zombie, DebuffType, Duration, DmgMultiflier);
}

std::optional<Orvale::DamageType> SpecialBullet::ShownDamageType() const {
    const bool isShown = isSpecialBulletActive && DebuffType != Orvale::DebuffType::None;
    return isShown ? std::optional(DamageType) : std::nullopt;
}

bool SpecialBullet::IsSpecialBulletDamageType(Orvale::DamageType type) {
    return type >= Orvale::DamageType::AmmoIncendiaryDebuff && type <= Orvale::DamageType::AmmoElectricDebuff;
}

}  // namespace Orvale
