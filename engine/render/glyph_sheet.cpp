#include "engine/render/glyph_sheet.h"

namespace engine {

DESCRIBE(GlyphSheet::Look, colour, size, slanted)
DESCRIBE(GlyphSheet, signs, looks)

TextRun GlyphSheet::Glyph(int number, TextStyle style) const {
    const int count = static_cast<int>(signs.size());
    if (number < 0 || number >= count * static_cast<int>(looks.size())) return {"", style};
    const Look& look = looks[number / count];
    style.colour = look.colour.WithAlpha(look.colour.a * style.colour.a);
    style.size *= look.size;
    style.slanted = look.slanted;
    return {signs.substr(number % count, 1), style};
}

}  // namespace engine
