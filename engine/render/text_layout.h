#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"

namespace engine {

struct TextStyle {
    float size = 28;
    bool bold = true;
    bool slanted = false;
    float spacing = 0;  // added between letters
    Colour colour = Colour::Hex(0xFFF3DC);
    float edge = 0;  // width of the outline; 0 draws none
    Colour edgeColour = Colour::Hex(0x14122A);
    float raise = 0;           // above the line
    Colour foot{0, 0, 0, -1};  // into which each letter turns at its foot; none

    bool operator==(const TextStyle&) const = default;
};

struct TextRun {
    std::string text;  // UTF-8; "\n" starts a new line
    TextStyle style;
};

enum class TextAlign { Left, Centre, Right };

// Text broken into lines and measured. Sizes don't depend on the screen, and no window is needed.
// Lines break at spaces and between Han, Kana and Hangul signs; a word wider than a line is cut.
class TextLayout {
public:
    struct Letter {
        char32_t sign = 0;
        float x = 0;  // from the left edge of the text
        int run = 0;  // index into Styles()
    };
    struct Line {
        int begin = 0, end = 0;  // letters; the space it broke at belongs to none
        float x = 0, width = 0;
        float top = 0, baseline = 0, bottom = 0;  // distance below the top edge of the text
    };

    TextLayout() = default;
    explicit TextLayout(const std::vector<TextRun>& runs, float maxWidth = kInfinity,
                        TextAlign align = TextAlign::Left, float lineSpacing = 1);
    TextLayout(std::string_view text, const TextStyle& style, float maxWidth = kInfinity,
               TextAlign align = TextAlign::Left, float lineSpacing = 1);

    // Width of the widest line and height of all; aligned lines are placed within `maxWidth`,
    // or within the widest line when that has no end.
    Vec2 Size() const { return size; }
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Letter>& Letters() const { return letters; }
    const std::vector<TextStyle>& Styles() const { return styles; }

private:
    void Break(float maxWidth);
    void Place(float maxWidth, TextAlign align, float lineSpacing);

    std::vector<TextStyle> styles;
    std::vector<Letter> letters;
    std::vector<Line> lines;
    Vec2 size;
};

}  // namespace engine
