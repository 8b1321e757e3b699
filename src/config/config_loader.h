#pragma once

#include <string>
#include <vector>

#include "config/config_slot.h"

namespace engine {
class ContentBundle;
}

namespace VAzaveziru {

// Fills slots with tables, each in the variant that the player has of it.
class ConfigLoader {
public:
    // Fills an empty slot with one table that holds the records of all paths. Never raises an error: what is
    // wrong with a file is logged, and the slot holds what could be read. A variant that can't be read takes
    // the player out of its campaign, and all tables of the campaign are read again as everybody has them.
    static void LoadDataConfig(ConfigSlotBase& slot, std::vector<std::string> paths);

    // Replaces the slot's table by one from a bundle, unless the bundle has none of that name. Errors in the
    // table's text are raised.
    static void LoadConfigDirect(ConfigSlotBase& slot, const engine::ContentBundle& bundle,
                                 const std::string& name);
};

}  // namespace VAzaveziru
