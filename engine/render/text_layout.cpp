#include "engine/render/text_layout.h"

#include <algorithm>

#include "engine/render/font.h"
#include "engine/text/text.h"

namespace engine {
namespace {

bool IsOneOf(char32_t sign, std::u32string_view signs) { return signs.find(sign) != signs.npos; }

// Whether this is a Han, Kana or Hangul sign. Lines can break between any two of them.
bool IsWide(char32_t sign) {
    return (sign >= 0x2E80 && sign < 0xA000) || (sign >= 0xAC00 && sign < 0xD7B0) ||
           (sign >= 0xF900 && sign < 0xFB00) || (sign >= 0xFF00 && sign < 0xFFF0) || sign >= 0x20000;
}

bool CanBreakBetween(char32_t a, char32_t b) {
    constexpr char32_t kInvisibleSpace = U'\u200B';
    if (a == U' ' || a == kInvisibleSpace) return b != U' ';  // several spaces stay together
    const bool isBeforeDigit = b >= U'0' && b <= U'9';        // a minus sign stays with its number
    if (a == U'-') return b != U' ' && !isBeforeDigit;
    if (!IsWide(a) && !IsWide(b)) return false;
    // A line doesn't end with an opening bracket, and doesn't begin with a closing one, a punctuation mark or
    // a small Kana sign.
    return !IsOneOf(a, U"（「『【《〈(") &&
           !IsOneOf(b, U" 、。，．！？：；）」』】》〉ー々…ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)%");
}

// The distance from this letter to the next one. It is 0 for accents and line breaks.
float LetterAdvance(char32_t sign, const TextStyle& style) {
    const float advance = sign == U'\n' ? 0 : font::Advance(sign, {style.bold, style.slanted});
    return advance > 0 ? advance * style.size + style.spacing : 0;
}

}  // namespace

TextLayout::TextLayout(const std::vector<TextRun>& runs, float maxWidth, TextAlign align, float lineSpacing) {
    float x = 0;  // as if the text were a single line; Place moves the letters into their lines
    for (const TextRun& run : runs) {
        const int index = static_cast<int>(styles.size());
        styles.push_back(run.style);
        for (const char32_t sign : ToCodePoints(run.text)) {
            letters.push_back({sign, x, index});
            x += LetterAdvance(sign, run.style);
        }
    }
    // Each letter ends where the next one begins. So a line break is added after the last letter.
    letters.push_back({U'\n', x, std::max(0, static_cast<int>(styles.size()) - 1)});
    if (styles.empty()) styles.emplace_back();
    Break(maxWidth);
    Place(maxWidth, align, lineSpacing);
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float maxWidth, TextAlign align,
                       float lineSpacing)
    : TextLayout({{std::string(text), style}}, maxWidth, align, lineSpacing) {}

void TextLayout::Break(float maxWidth) {
    const int end = static_cast<int>(letters.size());
    int begin = 0;  // of the present line
    while (begin < end) {
        int next = begin;  // where the next line could begin; `begin` as long as no such place is found
        int i = begin;     // after the loop: the end of the paragraph, or the first letter that doesn't fit
        for (; letters[i].sign != U'\n'; ++i) {
            constexpr float kTolerance = 0.01f;  // for rounding errors
            if (i > begin && CanBreakBetween(letters[i - 1].sign, letters[i].sign)) next = i;
            // The spacing behind the last letter doesn't count.
            const float width = letters[i + 1].x - styles[letters[i].run].spacing - letters[begin].x;
            const bool fits = width <= maxWidth + kTolerance;
            // An accent stands on the letter before it, so it has no width and never begins a new
            // line. A space doesn't either: it may stand beyond the line's end.
            const bool isAccent = letters[i + 1].x == letters[i].x;
            if (!fits && i > begin && letters[i].sign != U' ' && !isAccent) break;
        }
        const bool isEndOfParagraph = letters[i].sign == U'\n';
        if (isEndOfParagraph) {
            lines.push_back({begin, i});
            begin = i + 1;
            continue;
        }
        const bool isSingleWord = next == begin;
        if (isSingleWord) next = i;  // the word is cut
        int endOfLine = next;
        while (endOfLine > begin && letters[endOfLine - 1].sign == U' ') --endOfLine;
        lines.push_back({begin, endOfLine});
        begin = next;
    }
}

void TextLayout::Place(float maxWidth, TextAlign align, float lineSpacing) {
    for (Line& line : lines) {
        // An empty line is as high as the line break or space that ends it.
        const int last = std::max(line.begin, line.end - 1);
        line.width = letters[line.end].x - letters[line.begin].x;
        if (line.end > line.begin) line.width -= styles[letters[last].run].spacing;
        size.x = std::max(size.x, line.width);

        float largest = 0;
        for (int i = line.begin; i <= last; ++i) largest = std::max(largest, styles[letters[i].run].size);
        line.top = size.y;
        line.baseline = line.top + largest * font::kAscent;
        line.bottom = line.baseline + largest * font::kDescent;
        size.y = line.top + (line.bottom - line.top) * lineSpacing;  // the top of the next line
    }
    size.y = lines.back().bottom;  // `lineSpacing` counts between lines, not below the last one

    const float room = maxWidth < kInfinity ? maxWidth : size.x;
    // The part of the free room that is on the left of a line.
    const float partOnLeft = align == TextAlign::Left ? 0 : align == TextAlign::Centre ? 0.5f : 1;
    for (Line& line : lines) {
        line.x = (room - line.width) * partOnLeft;
        const float shift = line.x - letters[line.begin].x;
        for (int i = line.begin; i < line.end; ++i) letters[i].x += shift;
    }
}

}  // namespace engine
