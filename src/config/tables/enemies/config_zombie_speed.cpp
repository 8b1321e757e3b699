/*
 * Finds an enemy's speed by scanning the rows, with 1 as the fallback for an unknown id.
 */
#include "config/tables/enemies/config_zombie_speed.h"

namespace Orvale {

DESCRIBE(ZombieSpeedRecord, zombieId, Speed)
CONFIG_TABLE(ConfigZombieSpeed)

float ConfigZombieSpeed::GetConfigById(int zombieid) const {
    const ZombieSpeedRecord* row = FindFirst([&](const auto& enemy) { return enemy.zombieId == zombieid; });
    return row ? row->Speed : 1;
}

}  // namespace Orvale
