/*
 * Describes the columns of a table that gives each gun the position and scale of two upgrade
 * effects.
 */
#include "config/tables/guns/config_weapon_upgrade_effect.h"

namespace Orvale {

DESCRIBE(ConfigWeaponUpgradeEffectRecord, idItem, picName, timeprocess, finaleffectx, finaleffecty,
         finaleffectscalex, finaleffectscaley, finaleffectscalez, smokeeffectx, smokeeffecty,
         smokeeffectscalex, smokeeffectscaley, smokeeffectscalez)
CONFIG_TABLE(ConfigWeaponUpgradeEffect)

}  // namespace Orvale
