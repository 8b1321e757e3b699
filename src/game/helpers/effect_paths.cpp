/*
 * Looks up an effect's path by its id in the table that ConfigManager holds.
 */
#include "game/helpers/effect_paths.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_eff.h"

namespace Orvale {

std::string DUtil::GetPathEffByID(EffectID id) {
    return ConfigManager::instance()->configEff()->GetPathByName(id);
}

}  // namespace Orvale
