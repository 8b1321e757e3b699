#include "config/tables/guns/config_special_bullet.h"

namespace Orvale {

DESCRIBE(SpecialBulletRecord, id, type, level, healthDmgRate, armorDmgRate, energyShieldDmgRate, debuffType,
         duration, dotMultiflier)
DESCRIBE(AmmoCrateRecord, id, type, name, level, time)
CONFIG_TABLE(ConfigSpecialBullet)
CONFIG_TABLE(ConfigAmmoCrate)

SpecialBulletRecord* ConfigSpecialBullet::Get(SpecialBulletType type, int level) const {
    return FindFirst([&](const auto& row) { return row.type == engine::Index(type) && row.level == level; });
}

AmmoCrateRecord* ConfigAmmoCrate::Get(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

}  // namespace Orvale
