#pragma once

#include <string_view>
#include <vector>

#include "engine/render/text_layout.h"

namespace engine {

// Splits a text with tags into runs of one style each. `style` is that of text without tags. The tags are:
// - <color=#FFCB45>, <size=40>, <b>, <i> and <voffset=4>, which raises the text. Each holds until its end
//   tag, such as </color>. Tags can stand within each other.
// - [FFCB45], a colour that holds until [-].
// - <sprite=53>, a sign from the GlyphSheet.
// Upper and lower case make no difference in names. Everything that is no valid tag remains in the text.
std::vector<TextRun> ParseTags(std::string_view text, const TextStyle& style);

}  // namespace engine
