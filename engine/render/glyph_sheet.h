#pragma once

#include <string>
#include <vector>

#include "engine/render/text_layout.h"
#include "engine/scene/asset.h"

namespace engine {

// Signs in a few looks of their own, numbered look after look as on a drawn sheet: with 48 signs, <sprite=53>
// in a text is the sixth sign in the second look. assets/UI/Glyphs.json has them.
class GlyphSheet final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<GlyphSheet> Main() { return Assets::Load<GlyphSheet>("UI/Glyphs"); }

    struct Look {
        DESCRIBED_RECORD()
        engine::Colour colour;
        float size = 1;  // times that of the text around it
        bool slanted = false;
    };

    // Without a text when there is no such number.
    TextRun Glyph(int number, TextStyle style) const;

private:
    std::string signs;
    std::vector<Look> looks;
};

}  // namespace engine
