#include "meta/guns/shop/gun_bars.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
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

    if (const auto* fires =
            ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun.idItem, 1)) {
        const double clip = fires->clipSize(0);  // some clips never grow
        bars.clip = {clip, fires->clipSize(worn.index) - clip};
    }

    const double interval = guns.GetFireRate(gun.idItem), rate = interval > 0 ? 60'000 / interval : 0;
    bars.shotsPerMinute = {rate * (1 + buffs[GunSystem::Buff::FireRate]), rate * worn.fireRateBonus};

    const double reload = guns.GetReloadTime(gun.idItem), speed = 1 + buffs[GunSystem::Buff::ReloadSpeed];
    bars.reloadSeconds = {reload / speed, reload / (speed + worn.reloadBonus) - reload / speed};
    return bars;
}

}  // namespace Orvale
