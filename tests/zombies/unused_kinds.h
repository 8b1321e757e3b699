#pragma once

#include <string>

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/scene/template.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

constexpr int kLentRow = 7;

// For this run a template of Prefab/Zombie/Unused is that of its model, and has the machinist's row.
inline int RowOfUnusedKind(const std::string& name) {
    const std::string path = "Prefab/Zombie/Unused/" + name;
    const ZombieModel model = engine::Template::Named(path)->Content().Get<ZombieBase>()->ZOMBIE_TYPE();
    const ConfigZombie& table = *ConfigManager::instance()->configZombie();
    table.GetZombieRecord(kLentRow)->zombieType = engine::Index(model);
    table.GetZombieRecord(kLentRow)->AttackRange = 1.6f;  // some burst, and have to come near for that
    ZombieRecord& first = *table.GetConfigByZombieModel(model);
    first.resourcesPath = path;
    first.bundleName.clear();
    return kLentRow;
}

}  // namespace Orvale::test
