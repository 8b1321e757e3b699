#include "config/tables/enemies/config_zombie_speed.h"

namespace Orvale {

DESCRIBE(ZombieSpeedRecord, zombieId, Speed)
CONFIG_TABLE(ConfigZombieSpeed)

float ConfigZombieSpeed::GetConfigById(int zombieid) const {
    const ZombieSpeedRecord* row = FindFirst([&](const auto& speed) { return speed.zombieId == zombieid; });
    return row ? row->Speed : 1;
}

}  // namespace Orvale
