#pragma once

#include <string>

#include "engine/render/text_layout.h"
#include "engine/text/format.h"
#include "engine/ui/widget.h"

namespace engine {

// A widget with a text. Tags in the text change the colour, size and slant of a part of it; see
// engine/render/rich_text.h.
class TextWidget : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    const std::string& Text() const { return text; }
    void SetText(const FormatArgument& value);  // a text as it stands, or a number
    template <class First, class... Others>
    void SetText(std::string_view pattern, const First& first, const Others&... others) {
        SetText(Format(pattern, first, others...));  // "{0:n0} coins"
    }
    void SetTextSize(float size);
    void SetAlign(Align align);

protected:
    // What a text does that is longer than its box: go on in the next line, stand out of the box, become
    // smaller until all of it fits, or end with "…".
    DESCRIBED_NESTED_ENUM(Overflow, int, Wrap, StandOut, Shrink, Cut)

    using ColouredWidget::ColouredWidget;

    Vec2 TextSize(float maxWidth) const;
    void PaintText(Painter& painter, const Rect& area, const engine::Colour& colour) const;

    std::string text;
    float size = 36;
    bool bold = true, slanted = false, capitals = false;
    float edge = 0;  // a dark outline, for texts over the picture: a third of the size
    float spacing = 0, lineSpacing = 1;
    Align align = Align::Left;
    Overflow overflow = Overflow::Wrap;
    float smallest = 24;  // to which it shrinks

private:
    TextLayout Arrange(std::string_view what, float maxWidth, float scale,
                       const engine::Colour& colour) const;
    TextLayout Fit(Vec2 room, const engine::Colour& colour) const;
    void TextChanged();

    // As it was last measured and painted, and for what.
    struct Known {
        bool isMeasured = false;
        Vec2 natural;  // in as few lines as it has
        float maxWidth = -1;
        Vec2 wrapped;  // to that width
        TextLayout layout;
        Vec2 room{-1, -1};
        engine::Colour colour;
    };
    mutable Known known;
};

class Label final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Label();
    Vec2 ContentSize(float maxWidth) const override { return TextSize(maxWidth); }
    void Paint(Painter& painter, const Rect& area) const override { PaintText(painter, area, colour); }
};

}  // namespace engine
