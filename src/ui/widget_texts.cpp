#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/text/text.h"
#include "engine/ui/texts.h"

// Tells the engine's widgets where they find the game's texts. A template can then write "text": 5178.
namespace Orvale {
namespace {

// The result has no value if there is no text with this id. That is a mistake in the template.
std::optional<std::string> FindWidgetText(int id) {
    const auto* texts = ConfigManager::instance()->ConfigResourceString();
    if (!texts) return "";  // the texts haven't been loaded yet
    const ResourceStringRecord* text = texts->GetConfigByID(id);
    return text ? std::optional(engine::Replace(text->Val, "\\n", "\n")) : std::nullopt;
}

// This runs when the program starts.
const bool areWidgetTextsKnown = [] {
    engine::Texts::SetSource(&FindWidgetText);
    return true;
}();

}  // namespace
}  // namespace Orvale
