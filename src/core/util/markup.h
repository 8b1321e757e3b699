#pragma once

#include <string>
#include <string_view>

#include "engine/math/colour.h"
#include "engine/text/format.h"
#include "terms/damage_type.h"

namespace engine {
class WorldText;
}

// Tags in texts: damage numbers out of drawn glyphs, and colours.
namespace Orvale::DUtil {

// A sign as a glyph of the damage's own font; as it is when there is no glyph.
std::string ReplaceWithText(char sign, DamageType damage);
std::string MapText(std::string_view text, DamageType damage);
// An empty text changes nothing.
void MapText(engine::WorldText& label, std::string_view text, DamageType damage);
// With a glyph before it that stands higher or lower.
void MapTextWithPrefix(engine::WorldText& label, std::string_view text, char prefix, float prefixOffset,
                       DamageType damage);

inline std::string GetColorText(std::string_view content, std::string_view colour) {  // "FFCB45"
    return engine::Format("<color=#{0}>{1}</color>", colour, content);
}
std::string GetColorTextFromUGUI(std::string_view content);  // "[FFCB45]" to "[-]" as such a tag

engine::Colour HexToColor(std::string_view text);  // "#FFCB45", "0xFFCB45"

}  // namespace Orvale::DUtil
