#include "engine/render/text_layout.h"

#include <algorithm>

#include "engine/render/font.h"
#include "engine/text/text.h"

namespace engine {
namespace {

bool IsOneOf(char32_t sign, std::u32string_view signs) { return signs.find(sign) != signs.npos; }

// Han, Kana and Hangul: written without spaces between words, or readable when broken anywhere.
bool IsWide(char32_t sign) {
    return (sign >= 0x2E80 && sign < 0xA000) || (sign >= 0xAC00 && sign < 0xD7B0) ||
           (sign >= 0xF900 && sign < 0xFB00) || (sign >= 0xFF00 && sign < 0xFFF0) || sign >= 0x20000;
}

bool CanBreakBetween(char32_t a, char32_t b) {
    if (a == U' ' || a == U'\u200B') return b != U' ';
    if (a == U'-') return b != U' ' && !(b >= U'0' && b <= U'9');
    if (!IsWide(a) && !IsWide(b)) return false;
    return !IsOneOf(a, U"（「『【《〈(") &&
           !IsOneOf(b, U" 、。，．！？：；）」』】》〉ー々…ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)%");
}

float LetterAdvance(char32_t sign, const TextStyle& style) {
    const float advance = sign == U'\n' ? 0 : font::Advance(sign, {style.bold, style.slanted});
    return advance > 0 ? advance * style.size + style.spacing : 0;
}

}  // namespace

TextLayout::TextLayout(const std::vector<TextRun>& runs, float maxWidth, TextAlign align, float lineSpacing) {
    float x = 0;
    for (const TextRun& run : runs) {
        const int index = static_cast<int>(styles.size());
        styles.push_back(run.style);
        for (const char32_t sign : ToCodePoints(run.text)) {
            letters.push_back({sign, x, index});
            x += LetterAdvance(sign, run.style);
        }
    }
    // The last letter only marks where the text ends.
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
    for (int begin = 0; begin < end;) {
        int next = begin;  // the last place found to break at
        int i = begin;
        for (; letters[i].sign != U'\n'; ++i) {
            if (i > begin && CanBreakBetween(letters[i - 1].sign, letters[i].sign)) next = i;
            const bool fits =
                letters[i + 1].x - styles[letters[i].run].spacing - letters[begin].x <= maxWidth + 0.01f;
            const bool isMark = letters[i + 1].x == letters[i].x;  // stands on the letter before it
            if (!fits && i > begin && letters[i].sign != U' ' && !isMark) break;
        }
        if (letters[i].sign == U'\n') {
            lines.push_back({begin, i});
            begin = i + 1;
            continue;
        }
        if (next == begin) next = i;
        int stop = next;
        while (stop > begin && letters[stop - 1].sign == U' ') --stop;
        lines.push_back({begin, stop});
        begin = next;
    }
}

void TextLayout::Place(float maxWidth, TextAlign align, float lineSpacing) {
    for (Line& line : lines) {
        const int last = std::max(line.begin, line.end - 1);
        line.width = letters[line.end].x - letters[line.begin].x;
        if (line.end > line.begin) line.width -= styles[letters[last].run].spacing;
        size.x = std::max(size.x, line.width);

        float largest = 0;
        for (int i = line.begin; i <= last; ++i) largest = std::max(largest, styles[letters[i].run].size);
        line.top = size.y;
        line.baseline = line.top + largest * font::kAscent;
        line.bottom = line.baseline + largest * font::kDescent;
        size.y = line.top + (line.bottom - line.top) * lineSpacing;
    }
    size.y = lines.back().bottom;

    const float room = maxWidth < kInfinity ? maxWidth : size.x;
    const float share = align == TextAlign::Left ? 0 : align == TextAlign::Centre ? 0.5f : 1;
    for (Line& line : lines) {
        line.x = (room - line.width) * share;
        const float shift = line.x - letters[line.begin].x;
        for (int i = line.begin; i < line.end; ++i) letters[i].x += shift;
    }
}

}  // namespace engine
