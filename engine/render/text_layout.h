#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"

namespace engine {

// All lengths are in the units of the painter that shows the text.
struct TextStyle {
    float size = 28;
    bool bold = true;
    bool slanted = false;
    float spacing = 0;  // added between letters
    Colour colour = Colour::Hex(0xFFF3DC);
    float edge = 0;  // width of the outline; 0 draws none
    Colour edgeColour = Colour::Hex(0x14122A);
    float raise = 0;  // how far the letters stand above the baseline
    // The colour at the bottom of each letter; `colour` is then the colour at its top. An alpha below 0 means
    // that the whole letter has `colour`.
    Colour foot{0, 0, 0, -1};

    bool operator==(const TextStyle&) const = default;
};

struct TextRun {
    std::string text;  // UTF-8; "\n" starts a new line
    TextStyle style;
};

enum class TextAlign { Left, Centre, Right };

// Breaks a text into lines and measures it. The result doesn't depend on the screen, and no window is needed.
// Lines break at spaces, after hyphens, and between Han, Kana and Hangul signs. A word that is wider than a
// line is cut.
class TextLayout {
public:
    struct Letter {
        char32_t sign = 0;
        float x = 0;  // from the left edge of the text
        int run = 0;  // index into Styles()
    };
    struct Line {
        int begin = 0, end = 0;  // indices into Letters(); the space at which a line breaks is in no line
        float x = 0, width = 0;  // `x` is the distance from the left edge of the text
        float top = 0, baseline = 0, bottom = 0;  // distances below the upper edge of the text
    };

    TextLayout() = default;
    // `lineSpacing` is a factor for the usual distance between lines.
    explicit TextLayout(const std::vector<TextRun>& runs, float maxWidth = kInfinity,
                        TextAlign align = TextAlign::Left, float lineSpacing = 1);
    TextLayout(std::string_view text, const TextStyle& style, float maxWidth = kInfinity,
               TextAlign align = TextAlign::Left, float lineSpacing = 1);

    // The width of the widest line, and the height of all lines. Centred and right-aligned lines are placed
    // within `maxWidth`. If that is infinite, they are placed within the widest line.
    Vec2 Size() const { return size; }
    const std::vector<Line>& Lines() const { return lines; }
    // The text's letters, and a line break that marks the end of the last one.
    const std::vector<Letter>& Letters() const { return letters; }
    const std::vector<TextStyle>& Styles() const { return styles; }

private:
    void Break(float maxWidth);  // divides the letters into lines
    // Measures the lines, and moves their letters to where `align` wants them.
    void Place(float maxWidth, TextAlign align, float lineSpacing);

    std::vector<TextStyle> styles;
    std::vector<Letter> letters;
    std::vector<Line> lines;
    Vec2 size;
};

}  // namespace engine
