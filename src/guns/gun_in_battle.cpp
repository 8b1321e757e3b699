#include "guns/gun_in_battle.h"

#include <optional>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/is_one_of.h"
#include "engine/math/numbers.h"
#include "guns/gun_system.h"
#include "meta/cards/card_system_controller.h"
#include "terms/gun_id.h"

namespace Orvale {

namespace {

// The card that strengthens a family of guns. BrokenThor (23) opens "Prototypes", and is not of them.
std::optional<CardStat> CardOfGun(int gun) {
    // clang-format off
    switch (gun) {
        case 3: case 4: case 5: case 7: case 10:    return CardStat::IncreaseDamageGun1;
        case 8: case 11: case 12: case 13: case 14: return CardStat::IncreaseDamageGun2;
        case 19: case 21: case 22:                  return CardStat::IncreaseDamageGun3;
        case 24: case 25: case 26:                  return CardStat::IncreaseDamageGun4;
        default:                                    return std::nullopt;
    }
    // clang-format on
}

}  // namespace

double GunInBattle::DamageOfCards(int gun, double damage) {
    using Cards = CardSystemController;
    double bonus = Cards::ActiveCard(CardStat::Power, damage);
    if (const auto stat = CardOfGun(gun))
        bonus += Cards::ActiveCard(*stat, damage) + damage * Cards::ActiveCardAwaken(*stat);
    return bonus;
}

double GunInBattle::Damage(UpgradeWeaponRecord& gun, int skin, float boost) {
    const double damage = gun.GetDamage(skin);
    return (damage + DamageOfCards(gun.idItem, damage)) * (1 + boost);
}

int GunInBattle::Clip(const UpgradeWeaponRecord& gun, int skin, float boost) {
    int clip = gun.clipSize(skin);
    if (IsOneOf(GUNID{gun.idItem}, {GUNID::Pinwheel, GUNID::StaticBow})) return clip;  // they never grow
    clip += engine::ToInt(CardSystemController::ActiveCard(CardStat::ClipSize, clip));
    return clip + engine::ToInt(boost * static_cast<float>(clip));
}

float GunInBattle::ReloadSpeed(const WeaponSkinRecord* skin) {
    return 1 + (skin ? skin->reloadBonus : 0) +
           GunSystem::instance()->GetBuffFromOwnGun()[GunSystem::Buff::ReloadSpeed];
}

}  // namespace Orvale
