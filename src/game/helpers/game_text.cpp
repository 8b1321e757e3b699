/*
 * Finds the game's texts, either by id in ConfigResourceString or by a given text through
 * ConfigLocalizeStatic.
 */
#include "game/helpers/game_text.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_localize_static.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/text/text.h"

namespace Orvale {

// The tables write a line break as the two characters "\n".
std::string DUtil::GetString(int id) { return engine::Replace(GetLogString(id), "\\n", "\n"); }

// Without the table the result is empty, while an unknown id stays visible: 9999 gives "E:9999".
// Line breaks remain two characters here.
std::string DUtil::GetLogString(int id) {
    const auto* texts = ConfigManager::instance()->ConfigResourceString();
    if (!texts) return "";
    const ResourceStringRecord* text = texts->GetConfigByID(id);
    return text ? text->Val : "E:" + std::to_string(id);
}

std::string DUtil::GetString(std::string text, bool force) {
    return ConfigManager::instance()->configLocalizeStatic()->GetCurLocalizeText(std::move(text), force);
}

}  // namespace Orvale
