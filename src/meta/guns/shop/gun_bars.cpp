#include "meta/guns/shop/gun_bars.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/math/numbers.h"
#include "guns/gun_in_battle.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"

namespace Orvale {

GunBars GunBars::Of(const ItemConfig& gun, const WeaponSkinRecord* skin) {
    GunSystem& guns = *GunSystem::instance();
    const UpgradeWeaponRecord* row =
        ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun.idItem, 1);
    if (!row) return {};
    UpgradeWeaponRecord stats = row->Clone();  // it notes what it was asked last
    const int look = skin ? skin->index : 0;
    const auto with = [](double own, double total) { return Value{own, total - own}; };
    const auto boost = BoosterManager::ActiveValue;
    GunBars bars;
    bars.damage =
        with(guns.GetGunDamage(gun.idItem), GunInBattle::Damage(stats, look, boost(BoosterType::Damage)));
    bars.clip = with(stats.clipSize(0), GunInBattle::Clip(stats, look, boost(BoosterType::Ammo)));

    const double pace = 1 + guns.GetBuffFromOwnGun()[GunSystem::Buff::FireRate];
    const int interval = engine::RoundToInt(stats.fireRate / pace);  // in whole milliseconds, as it fires
    if (interval > 0) bars.shotsPerMinute = with(60'000.0 / interval, 60'000.0 / stats.fire_Rate(look));

    const double reload = guns.GetReloadTime(gun.idItem);
    bars.reloadSeconds = with(reload / GunInBattle::ReloadSpeed(nullptr),
                              reload / GunInBattle::ReloadSpeed(look > 0 ? skin : nullptr));
    return bars;
}

}  // namespace Orvale
