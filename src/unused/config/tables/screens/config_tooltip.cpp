/*
 * Finds tooltips by icon name or id, taking the first match, and builds their text from a list of
 * text ids.
 */
#include "unused/config/tables/screens/config_tooltip.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

DESCRIBE(TooltipRecord, id, iconName, name, descId)

std::string TooltipRecord::GetDesc() const {
    std::vector<std::string> lines;
    for (const std::string& part : engine::Split(descId, ";"))
        if (const auto text = engine::ParseInt(part)) lines.push_back(DUtil::GetString(*text));
    return engine::Join(lines, "\n");
}

TooltipRecord* ConfigTooltip::Get(std::string_view iconName) const {
    return FindFirst([&](const TooltipRecord& record) { return record.iconName == iconName; });
}

TooltipRecord* ConfigTooltip::Get(int id) const {
    return FindFirst([&](const TooltipRecord& record) { return record.id == id; });
}

}  // namespace Orvale
