#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/text/text.h"
#include "engine/ui/texts.h"

// Lets widgets show the game's texts by id.
namespace Orvale {
namespace {

std::optional<std::string> FindWidgetText(int id) {
    const auto* texts = ConfigManager::instance()->ConfigResourceString();
    if (!texts) return "";
    const ResourceStringRecord* text = texts->GetConfigByID(id);
    return text ? std::optional(engine::Replace(text->Val, "\\n", "\n")) : std::nullopt;
}

const bool areWidgetTextsKnown = (engine::Texts::SetSource(&FindWidgetText), true);

}  // namespace
}  // namespace Orvale
