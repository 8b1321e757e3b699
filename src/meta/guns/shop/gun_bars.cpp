#include "meta/guns/shop/gun_bars.h"

#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/math/numbers.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"

namespace Orvale {

GunBars GunBars::Of(const ItemConfig& gun, const WeaponSkinRecord* skin) {
    static const WeaponSkinRecord plain;
    const WeaponSkinRecord& worn = skin && skin->index > 0 ? *skin : plain;
    GunSystem& guns = *GunSystem::instance();
    auto buffs = guns.GetBuffFromOwnGun();
    GunBars bars;

    const double damage = guns.GetGunDamage(gun.idItem);
    const double boost = damage * BoosterManager::ActiveValue(BoosterType::Damage);
    bars.damage = {damage, boost + (damage + boost) * worn.damageBonus};

    const double clip = guns.GetClipSize(gun.idItem);
    bars.clip = {clip + engine::RoundToEven(static_cast<float>(clip) * buffs[GunSystem::Buff::ClipSize]),
                 static_cast<double>(worn.clipSizeExt)};

    const double interval = guns.GetFireRate(gun.idItem), rate = interval > 0 ? 60'000 / interval : 0;
    bars.shotsPerMinute = {rate * (1 + buffs[GunSystem::Buff::FireRate]), rate * worn.fireRateBonus};

    const double reload = guns.GetReloadTime(gun.idItem), speed = 1 + buffs[GunSystem::Buff::ReloadSpeed];
    bars.reloadSeconds = {reload / speed, reload / (speed + worn.reloadBonus) - reload / speed};
    return bars;
}

}  // namespace Orvale
