#include "guns/gun_in_battle.h"

#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/is_one_of.h"
#include "engine/math/numbers.h"
#include "guns/gun_system.h"
#include "meta/cards/card_system_controller.h"
#include "terms/gun_mastery.h"

namespace Orvale {

double GunInBattle::DamageOfCards(int gun, double damage) {
    using Cards = CardSystemController;
    double bonus = Cards::ActiveCard(CardStat::Power, damage);
    // Other cards make a group of guns stronger (kGunMasteries), but never BrokenThor.
    if (GUNID{gun} == GUNID::BrokenThor) return bonus;
    for (const GunMastery& mastery : kGunMasteries)
        if (IsOneOf(GUNID{gun}, mastery.guns))
            bonus += Cards::ActiveCard(mastery.stat, damage) + damage * Cards::ActiveCardAwaken(mastery.stat);
    return bonus;
}

double GunInBattle::Damage(UpgradeWeaponRecord& gun, int skin, float boost) {
    const double damage = gun.GetDamage(skin);
    return (damage + DamageOfCards(gun.idItem, damage)) * (1 + boost);
}

int GunInBattle::Clip(const UpgradeWeaponRecord& gun, int skin, float boost) {
    int clip = gun.clipSize(skin);
    const bool hasFixedClip = IsOneOf(GUNID{gun.idItem}, {GUNID::Pinwheel, GUNID::StaticBow});
    if (hasFixedClip) return clip;
    clip += engine::ToInt(CardSystemController::ActiveCard(CardStat::ClipSize, clip));
    return clip + engine::ToInt(boost * static_cast<float>(clip));
}

float GunInBattle::ReloadSpeed(const WeaponSkinRecord* skin) {
    return 1 + (skin ? skin->reloadBonus : 0) +
           GunSystem::instance()->GetBuffFromOwnGun()[GunSystem::Buff::ReloadSpeed];
}

}  // namespace Orvale
