#pragma once

#include <string_view>
#include <vector>

#include "engine/render/text_layout.h"

namespace engine {

// Reads the tags in a text, which can stand within each other: <color=#FFCB45>, <size=40>, <b>, <i>,
// <voffset=4> (above the line), each up to its </color> and so on; [FFCB45] up to [-] is a colour too.
// <sprite=53> is a sign of the GlyphSheet. Names may be in capitals. Anything else stays as it is written.
std::vector<TextRun> ParseTags(std::string_view text, const TextStyle& style);

}  // namespace engine
