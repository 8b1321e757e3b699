#include "core/util/d_util.h"

#include "config/config_manager.h"
#include "config/tables/config_resource_string.h"
#include "engine/text/text.h"

namespace Orvale {

std::string DUtil::GetString(int id) {
    const auto* texts = ConfigManager::instance()->ConfigResourceString();
    if (!texts) return "";
    const ResourceStringRecord* text = texts->GetConfigByID(id);
    return text ? engine::Replace(text->Val, "\\n", "\n") : "E:" + std::to_string(id);
}

}  // namespace Orvale
