#pragma once

#include <functional>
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
    const std::string& Text() const;
    void SetText(const FormatArgument& value);  // a text as it stands, or a number
    template <class First, class... Others>
    void SetText(std::string_view pattern, const First& first, const Others&... others) {
        SetText(Format(pattern, first, others...));  // "{0:n0} coins"
    }
    // One of the game's texts, with its "{0}" filled in. It follows a change of language.
    template <class... Arguments>
    void SetTextId(int id, const Arguments&... arguments) {
        if constexpr (sizeof...(Arguments) == 0)
            ShowTextOf(id, nullptr);
        else
            ShowTextOf(id, [... kept = Kept<Arguments>(arguments)](std::string_view pattern) {
                return Format(pattern, kept...);
            });
    }
    int TextId() const { return textId; }  // 0 for a text as it stands
    float TextHeight() const { return size; }
    void SetTextSize(float size);
    void SetAlign(Align align);
    void SetColours(const engine::Colour& top, const engine::Colour& foot);  // of each letter

    // As it was last painted: its letters, and their area as seen from the object's own position.
    const TextLayout& PaintedLetters() const { return known.layout; }
    const Rect& PaintedArea() const { return known.painted; }
    bool IsCutOff() const { return known.isCutOff; }  // a word is broken, or it stands out of its room

protected:
    // What a text does that is longer than its box: go on in the next line, stand out of the box, become
    // smaller until all of it fits, end with "…", or stay one line and become smaller. Each becomes smaller
    // before it breaks a word.
    DESCRIBED_NESTED_ENUM(Overflow, int, Wrap, StandOut, Shrink, Cut, OneLine)

    using ColouredWidget::ColouredWidget;

    Vec2 TextSize(float maxWidth) const;
    void PaintText(Painter& painter, const Rect& area, const engine::Colour& colour) const;

    virtual std::string Adopt(std::string next) { return next; }  // what becomes of a text that code sets

    mutable std::string text;  // read it with Text()
    int textId = 0;
    bool counts = false;  // a number in it runs up to its new value
    float size = 36;
    bool bold = true, slanted = false, capitals = false;
    float edge = 0;  // a dark outline, for texts over the picture: about a fifteenth of the size
    float spacing = 0, lineSpacing = 1;
    Align align = Align::Left;
    Overflow overflow = Overflow::Wrap;
    float smallest = 24;               // to which it shrinks
    engine::Colour foot{0, 0, 0, -1};  // into which its colour turns towards the foot of each letter; none

private:
    template <class T>
    using Kept = std::conditional_t<std::is_convertible_v<const T&, std::string_view>, std::string, T>;
    using Filling = std::function<std::string(std::string_view pattern)>;

    void ShowTextOf(int id, Filling filling);
    std::string Counted() const;
    TextLayout Shrunk(std::string_view what, float maxWidth, const engine::Colour& colour,
                      const std::function<bool(const TextLayout&)>& fits) const;
    TextLayout Arrange(std::string_view what, float maxWidth, float scale,
                       const engine::Colour& colour) const;
    TextLayout Fit(const std::string& what, Vec2 room, const engine::Colour& colour) const;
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
        std::string shown;
        Rect painted;
        bool isCutOff = false;
    };
    mutable Known known;

    Filling filling;
    mutable int textsVersion = 0;  // of the text that its id gave
    double countFrom = 0;
    mutable float countStart = -1;  // when the number was first seen
};

class Label : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Label();
    Vec2 ContentSize(float maxWidth) const override { return TextSize(maxWidth); }
    void Paint(Painter& painter, const Rect& area) const override { PaintText(painter, area, colour); }
};

}  // namespace engine
