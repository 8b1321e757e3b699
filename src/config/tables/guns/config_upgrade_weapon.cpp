#include "config/tables/guns/config_upgrade_weapon.h"

#include <algorithm>
#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"

#include "core/list_extensions.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(UpgradeWeaponRecord, (idItem, "0"), (level, "0"), (lockUpByRank, "0"), (damage, "0"), (maxClip, "0"),
         (price, "0"), (priceType, "0"), (fireRate, "0"), (radius, "0"), (radiusCast, "0"), (gunType, "0"),
         (gunEffect, "0"), (angle, "0"), (bulletCount, "0"), (dameTaken, "0"), (fatalPercent, "0"),
         progressShow, (ammoPrice, "0"), (ammoPriceType, "0"), (alphaUpRadius, "0"), (alphaDownRadius, "0"),
         (canHoldBtnToFire, "false"), (penetrateLimit, "0"), (armorPiercing, "false"), (trailSize, "0"),
         (ragdollPercent, "100"), (ragdollDistance, "0"), (ragdollForce, "0"), typeTarget,
         (spriteCenter, "0"), (spriteUp, "0"), (upLocalY, "0"), (spriteUpRight, "0"), (upRightLocalY, "0"),
         (SoLuongDanTangOH100, "100"), (GiaSuaSungOH100, "100"), (ThoiGianNguoiOH100, "100"),
         (DamageDesOH, "49:100;75:75;99:50;100:25"), (instantKillOnHeadRate, "0"),
         (instantKillOnBodyRate, "0"), (iceBulletRate, "0"), (arrowVelocity, "0"), (arrowSpeedRatio, "0"),
         (arrowSize, "0"), (arrowTrailSize, "0"), (dps, "0"), (ttk, "0"))
CONFIG_TABLE(ConfigUpgradeWeapon)

// The level is ignored, because a gun has only one row.
UpgradeWeaponRecord* ConfigUpgradeWeapon::GetConfigByIdLevel(int idItem, int) const {
    if (idItem < 1) return nullptr;
    return FindFirst([&](const UpgradeWeaponRecord& gun) { return gun.idItem == idItem; });
}

int ConfigUpgradeWeapon::GetMaxLevelByIdConfig(int idItem) {
    const auto [entry, isNew] = maxLevelById.try_emplace(idItem, 0);
    int& highest = entry->second;
    if (isNew)
        for (const UpgradeWeaponRecord* gun : records)
            if (gun->idItem == idItem) highest = std::max(highest, gun->level);
    return highest;
}

UpgradeWeaponRecord* ConfigUpgradeWeapon::GetLevelNearDPS(int gunid, float dps, float percent,
                                                          bool weakerDps) const {
    const float lowest = weakerDps ? 0 : dps - dps * percent;
    const float highest = weakerDps ? dps - dps * percent : dps + dps * percent;
    const auto matches = FindAll([&](const UpgradeWeaponRecord& gun) {
        return gun.idItem == gunid && gun.dps >= lowest && gun.dps <= highest;
    });
    return ListExtensions::RandomElement(matches);
}

double ConfigUpgradeWeapon::GetWeaponPower(UpgradeWeaponRecord& gun) {
    const ItemConfig* item = ConfigManager::instance()->configItem()->GetConfigByID(gun.idItem);
    if (!item) return 0;
    const float clip = gun.clipSize();
    // The table's times are in milliseconds.
    const float clipsInMinute =
        60 / (static_cast<float>(item->timeReload) / 1000 + gun.fire_Rate() / 1000.0f * clip);
    // `gun.damage` is what the last call of GetDamage has written there.
    return gun.damage * clip * clipsInMinute * (static_cast<float>(item->powerRate) / 1000);
}

}  // namespace Orvale
