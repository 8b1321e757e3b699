#include "ui/resource_string_controller.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ResourceStringController)

std::string ResourceStringController::GetLocalizedString(int id, std::string_view missing) {
    const auto* texts = ConfigManager::instance()->ConfigResourceString();
    const ResourceStringRecord* text = texts ? texts->GetConfigByID(id) : nullptr;
    return text && !text->Val.empty() ? engine::Replace(text->Val, "\\n", "\n") : std::string(missing);
}

}  // namespace Orvale
