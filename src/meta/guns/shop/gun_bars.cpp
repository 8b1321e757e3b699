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
    constexpr int kAnyLevel = 1;  // the table has one row for each gun, whatever the level
    const UpgradeWeaponRecord* row =
        ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun.idItem, kAnyLevel);
    if (!row) return {};
    // GunInBattle writes its last results into the record. With a copy, the row of the table stays as it is.
    UpgradeWeaponRecord stats = row->Clone();
    const int look = skin ? skin->index : 0;
    // `own` is the value without skin, cards and boosters, and `total` the value with them.
    const auto valueOf = [](double own, double total) { return Value{own, total - own}; };
    const auto boost = BoosterManager::ActiveValue;
    GunBars bars;
    bars.damage =
        valueOf(guns.GetGunDamage(gun.idItem), GunInBattle::Damage(stats, look, boost(BoosterType::Damage)));
    bars.clip =
        valueOf(stats.clipSize(/*skinindex=*/0), GunInBattle::Clip(stats, look, boost(BoosterType::Ammo)));

    // In spite of their names, `fireRate` and `fire_Rate` are milliseconds between two shots: the first in
    // the table, the second as in a battle. They are whole numbers.
    constexpr double kMinute = 60'000;  // milliseconds
    // How many times as fast the gun fires with what the player's other guns add.
    const double pace = 1 + guns.GetBuffFromOwnGun()[GunSystem::Buff::FireRate];
    const int interval = engine::RoundToInt(stats.fireRate / pace);
    if (interval > 0) bars.shotsPerMinute = valueOf(kMinute / interval, kMinute / stats.fire_Rate(look));

    // Even without a skin, ReloadSpeed contains what the player's other guns add.
    const double reload = guns.GetReloadTime(gun.idItem);
    bars.reloadSeconds = valueOf(reload / GunInBattle::ReloadSpeed(/*skin=*/nullptr),
                                 reload / GunInBattle::ReloadSpeed(look > 0 ? skin : nullptr));
    return bars;
}

}  // namespace Orvale
