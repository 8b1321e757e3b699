#pragma once

#include <string>
#include <string_view>

#include "engine/math/colour.h"
#include "engine/text/format.h"
#include "terms/damage_type.h"

namespace engine {
class WorldText;
}

// Tags for texts: pictures in place of the characters of damage numbers, and colours.
namespace Orvale::DUtil {

// Gives the tag of the picture for a character. Each kind of damage has its own style of pictures. A
// character without a picture stays as it is.
std::string ReplaceWithText(char sign, DamageType damage);
std::string MapText(std::string_view text, DamageType damage);  // does the same for each character of a text
// Shows the text on a label. If the text is empty, the label keeps its old text.
void MapText(engine::WorldText& label, std::string_view text, DamageType damage);
// Adds one more character before the text. This character is drawn higher by `prefixOffset`, or lower if the
// offset is negative.
void MapTextWithPrefix(engine::WorldText& label, std::string_view text, char prefix, float prefixOffset,
                       DamageType damage);

// `colour` has the form "FFCB45".
inline std::string GetColorText(std::string_view content, std::string_view colour) {
    return engine::Format("<color=#{0}>{1}</color>", colour, content);
}
// Replaces older colour tags: "[FFCB45]text[-]" becomes "<color=#FFCB45>text</color>".
std::string GetColorTextFromUGUI(std::string_view content);

// Reads "#FFCB45", "0xFFCB45" or "FFCB45". Raises an error for anything else.
engine::Colour HexToColor(std::string_view text);

}  // namespace Orvale::DUtil
