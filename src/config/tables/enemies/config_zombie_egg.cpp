/*
 * Finds the enemies that hatch from an egg, and an egg's strength in a wave.
 */
#include "config/tables/enemies/config_zombie_egg.h"

namespace Orvale {

DESCRIBE(ZombieEggRecord, id, eggId, zombieId, amount, speed)
DESCRIBE(ZombieEggLevelRecord, level, hp, damage, armor, energyShield)
CONFIG_TABLE(ConfigZombieEgg)

std::vector<ZombieEggRecord*> ConfigZombieEgg::Get(std::uint32_t eggId) const {
    // Scans all rows, because `eggId` can repeat and the index covers only `id`.
    return FindAll([&](const auto& row) { return row.eggId == eggId; });
}

ZombieEggLevelRecord* ConfigZombieEggLevel::Get(int wave) const {
    return FindFirst([&](const auto& row) { return row.level == wave + 1; });
}

}  // namespace Orvale
