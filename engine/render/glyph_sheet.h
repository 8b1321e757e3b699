#pragma once

#include <string>
#include <vector>

#include "engine/render/text_layout.h"
#include "engine/scene/asset.h"

namespace engine {

// Texts can contain signs with a fixed colour and size, by number: <sprite=53>. The numbers run through all
// signs in the first look, then through all signs in the second look, and so on. With 48 signs, 53 is the
// sixth sign in the second look. The signs and looks are in assets/UI/Glyphs.json.
class GlyphSheet final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<GlyphSheet> Main() { return Assets::Load<GlyphSheet>("UI/Glyphs"); }

    struct Look {
        DESCRIBED_RECORD()
        engine::Colour colour;
        float size = 1;  // a factor for the size of the text around the sign
        bool slanted = false;
    };

    // `style` is that of the text around the sign. The result's text is empty if no sign has this number.
    TextRun Glyph(int number, TextStyle style) const;

private:
    std::string signs;  // the characters of the sheet, one byte each
    std::vector<Look> looks;
};

}  // namespace engine
