#pragma once

#include <functional>
#include <string>

#include "engine/render/text_layout.h"
#include "engine/text/format.h"
#include "engine/ui/widget.h"

namespace engine {

// The base of all widgets with a text. Tags in the text change the colour, size and slant of single words:
// see engine/render/rich_text.h.
class TextWidget : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    const std::string& Text() const;
    void SetText(const FormatArgument& value);  // shows this text or number
    template <class First, class... Others>
    void SetText(std::string_view pattern, const First& first, const Others&... others) {
        SetText(Format(pattern, first, others...));  // for example SetText("{0:n0} coins", 1200)
    }
    // Shows one of the game's texts; the arguments replace "{0}", "{1}" and so on. After a change of
    // language, the widget shows the text in the new language.
    template <class... Arguments>
    void SetTextId(int id, const Arguments&... arguments) {
        if constexpr (sizeof...(Arguments) == 0)
            ShowTextOf(id, nullptr);
        else
            ShowTextOf(id, [... kept = Kept<Arguments>(arguments)](std::string_view pattern) {
                return Format(pattern, kept...);
            });
    }
    int TextId() const { return textId; }      // 0 for a text that SetText has set
    float TextHeight() const { return size; }  // the size of the letters, not the height of the whole text
    void SetTextSize(float size);
    void SetAlign(Align align);
    void SetColours(const engine::Colour& top, const engine::Colour& foot);  // a gradient in each letter

    // The text as it was last painted: its letters, and their area relative to the object's own position.
    const TextLayout& PaintedLetters() const { return cache.layout; }
    const Rect& PaintedArea() const { return cache.painted; }
    // Whether a word is broken, or the text is larger than its box. Always false for StandOut and Cut.
    bool IsCutOff() const { return cache.isCutOff; }

protected:
    // What happens to a text that is longer than its box:
    // - Wrap: it goes on in the next line. It becomes smaller only if a word or all lines together don't fit.
    // - StandOut: it is not wrapped, and stands out of the box.
    // - Shrink: as Wrap, but a single line that is too high for the box becomes smaller too.
    // - Cut: it is not wrapped. Only the beginning is shown, with "…" at its end.
    // - OneLine: it is not wrapped, and becomes smaller until it fits.
    // No text becomes smaller than `smallest`.
    DESCRIBED_NESTED_ENUM(Overflow, int, Wrap, StandOut, Shrink, Cut, OneLine)

    using ColouredWidget::ColouredWidget;

    Vec2 TextSize(float maxWidth) const;  // the room that the text needs
    void PaintText(Painter& painter, const Rect& area, const engine::Colour& colour) const;

    // Lets a derived class change each text that SetText gets.
    virtual std::string Adopt(std::string next) { return next; }

    mutable std::string text;  // may be in an old language: Text() brings it up to date
    int textId = 0;            // 0 for a text that SetText has set
    bool counts = false;       // whether a number in the text runs up to its new value
    float size = 36;
    bool bold = true, slanted = false, capitals = false;  // `capitals` shows small letters as capitals
    float edge = 0;  // the width of a dark outline, for texts over the world; 0 for none
    // `spacing` is added between letters, and `lineSpacing` multiplies the usual distance of lines.
    float spacing = 0, lineSpacing = 1;
    Align align = Align::Left;
    Overflow overflow = Overflow::Wrap;
    float smallest = 24;               // the smallest size to which a text may shrink
    engine::Colour foot{0, 0, 0, -1};  // the colour at the foot of each letter; none with an alpha below 0

private:
    // Arguments of SetTextId are kept for the next language. Texts have to be copied for that.
    template <class T>
    using Kept = std::conditional_t<std::is_convertible_v<const T&, std::string_view>, std::string, T>;
    using Filling = std::function<std::string(std::string_view pattern)>;

    void ShowTextOf(int id, Filling filling);  // without arguments, `filling` is empty
    std::string Counted() const;               // the text with the number that is shown at this moment
    // Lays out a text at the largest size at which `fits` is true.
    TextLayout Shrunk(std::string_view words, float maxWidth, const engine::Colour& colour,
                      const std::function<bool(const TextLayout&)>& fits) const;
    // Lays out a text at `scale` times its size.
    TextLayout Arrange(std::string_view words, float maxWidth, float scale,
                       const engine::Colour& colour) const;
    // Lays out a text for a box of the size `room`, as `overflow` says.
    TextLayout Fit(const std::string& words, Vec2 room, const engine::Colour& colour) const;
    void TextChanged();

    // To lay out a text takes long, so the results are kept together with what they were made for.
    struct Cache {
        bool isMeasured = false;  // whether `natural` holds
        Vec2 natural;             // the size if no line has to be wrapped
        float maxWidth = -1;      // -1 as long as `wrapped` was not measured
        Vec2 wrapped;             // the size if lines are wrapped at `maxWidth`

        TextLayout layout;      // as last painted
        Vec2 room{-1, -1};      // the size of the box for which the layout was made; negative for none
        engine::Colour colour;  // the colour of the layout
        std::string shown;      // the text of the layout, if its number runs up
        Rect painted;           // see PaintedArea
        bool isCutOff = false;
    };
    mutable Cache cache;

    Filling filling;                // puts the arguments of SetTextId into the text
    mutable int textsVersion = 0;   // the Texts::Version of `text`; 0 if the text has to be looked up
    double countFrom = 0;           // the number that was shown before the present text
    mutable float countStart = -1;  // when the present text was first painted; -1 before that
};

// A plain text, as large as its content needs.
class Label : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Label();
    Vec2 ContentSize(float maxWidth) const override { return TextSize(maxWidth); }
    void Paint(Painter& painter, const Rect& area) const override { PaintText(painter, area, colour); }
};

}  // namespace engine
