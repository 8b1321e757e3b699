#include "engine/ui/text_widget.h"

#include "engine/core/time.h"
#include "engine/render/painter.h"
#include "engine/render/rich_text.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "engine/ui/texts.h"

namespace engine {

DESCRIBE(TextWidget, text, textId, counts, size, bold, slanted, capitals, edge, spacing, lineSpacing, align,
         overflow, smallest, foot)
DESCRIBE(Label)

Label::Label() : TextWidget(Palette::Text) {}

namespace {

constexpr float kCountTime = 0.7f;  // seconds in which a number runs up to its new value

bool IsDigit(char sign) { return sign >= '0' && sign <= '9'; }

// All digits of a text as one number: 1250 for "+12.50 %". WithDigits puts such a number back into the text.
double DigitsOf(std::string_view text) {
    double number = 0;
    for (const char sign : text)
        if (IsDigit(sign)) number = number * 10 + (sign - '0');
    return number;
}

// Replaces the digits of a text by those of a number, from the last digit to the first. Leading zeros are
// removed, together with the separators that follow them: "1,250" with 30 becomes "30".
std::string WithDigits(std::string text, double number) {
    for (auto sign = text.rbegin(); sign != text.rend(); ++sign)
        if (IsDigit(*sign)) {
            *sign = static_cast<char>('0' + ToInt(std::fmod(number, 10)));
            number = std::floor(number / 10);
        }
    const std::size_t first = text.find_first_of("0123456789");
    while (first != text.npos && text[first] == '0') {
        const std::size_t next = text.find_first_not_of(", ", first + 1);
        if (next == text.npos || !IsDigit(text[next])) break;
        text.erase(first, next - first);
    }
    return text;
}

}  // namespace

const std::string& TextWidget::Text() const {
    if (textId != 0 && textsVersion != Texts::Version()) {
        // An id without a text is shown as "E:" and the id.
        const std::string pattern = Texts::Find(textId).value_or(Format("E:{0}", textId));
        // As long as no language is loaded, the pattern is empty, and is looked up again the next time.
        if (!pattern.empty()) textsVersion = Texts::Version();
        text = filling ? filling(pattern) : pattern;
        cache = {};
    }
    return text;
}

void TextWidget::SetText(const FormatArgument& value) {
    std::string next = Adopt(value.ToText({}));
    textId = 0;
    if (next == text) return;
    const bool wasShown = countStart >= 0;
    if (counts && wasShown) countFrom = DigitsOf(Counted());
    countStart = -1;
    text = std::move(next);
    TextChanged();
}

void TextWidget::ShowTextOf(int id, Filling next) {
    if (id == textId && !next && !filling) return;
    const std::string before = text;
    const Cache oldCache = cache;
    textId = id;
    filling = std::move(next);
    textsVersion = 0;
    if (Text() == before)  // this call clears the cache
        cache = oldCache;
    else
        TextChanged();
}

std::string TextWidget::Counted() const {
    if (countStart < 0) countStart = Time::UnscaledNow();
    const float done = (Time::UnscaledNow() - countStart) / kCountTime;
    const double end = DigitsOf(Text());
    if (done >= 1 || countFrom >= end) return Text();  // a smaller number than before is shown at once
    return WithDigits(Text(), std::floor(countFrom + (end - countFrom) * Eased(Ease::OutCubic, done)));
}

void TextWidget::SetTextSize(float next) {
    if (size == next) return;
    size = next;
    TextChanged();
}
void TextWidget::SetAlign(engine::Align next) {
    if (align == next) return;
    align = next;
    TextChanged();
}
void TextWidget::SetColours(const engine::Colour& top, const engine::Colour& atFoot) {
    SetColour(top);
    foot = atFoot;
    cache = {};
}
void TextWidget::TextChanged() {
    cache = {};
    ContentChanged();
}

namespace {

// Whether a line ends within a word. Lines may end after a hyphen, and after any
// character of the East Asian scripts.
bool CutsWord(const TextLayout& layout) {
    constexpr char32_t kFirstEastAsian = 0x2E80;
    const auto& lines = layout.Lines();
    for (std::size_t i = 1; i < lines.size(); ++i) {
        // The space at which a line ends belongs to no line.
        const bool endsAtSpace = lines[i].begin != lines[i - 1].end;
        if (endsAtSpace || lines[i].begin == 0) continue;  // no letter stands before letter 0
        const char32_t before = layout.Letters()[static_cast<std::size_t>(lines[i].begin) - 1].sign;
        if (before != U'-' && before < kFirstEastAsian) return true;
    }
    return false;
}

}  // namespace

TextLayout TextWidget::Arrange(std::string_view words, float maxWidth, float scale,
                               const engine::Colour& colour) const {
    // The outline of small letters is at most a ninth of their size.
    const TextStyle style{size, bold, slanted, spacing, colour, std::min(edge, size / 9) * scale};
    auto runs = ParseTags(words, style);
    for (TextRun& run : runs) {
        run.style.size *= scale;
        if (capitals) run.text = ToUpper(run.text);
        // Words with a colour of their own have no gradient.
        if (run.style.colour == colour) run.style.foot = foot;
    }
    const Vec2 place = PlaceOf(align);
    const TextAlign side = place.x == 0   ? TextAlign::Left
                           : place.x == 1 ? TextAlign::Right
                                          : TextAlign::Centre;
    return TextLayout(runs, maxWidth, side, lineSpacing);
}

Vec2 TextWidget::TextSize(float maxWidth) const {
    const std::string& words = Text();
    if (overflow != Overflow::Wrap && overflow != Overflow::Shrink) maxWidth = kInfinity;
    // The colour of the text doesn't change its size.
    const auto measure = [&](float width) {
        const Vec2 exact = Shrunk(words, width, /*colour=*/Palette::Text, std::not_fn(CutsWord)).Size();
        return Vec2{std::ceil(exact.x), exact.y};
    };
    if (!cache.isMeasured) {
        cache.isMeasured = true;
        cache.natural = measure(kInfinity);
    }
    if (cache.natural.x <= maxWidth) return cache.natural;
    if (cache.maxWidth != maxWidth) {
        cache.maxWidth = maxWidth;
        cache.wrapped = measure(maxWidth);
    }
    return cache.wrapped;
}

// Lays out a text at its full size if that fits, else at the largest size that does. If none does,
// the text gets its smallest size.
TextLayout TextWidget::Shrunk(std::string_view words, float maxWidth, const engine::Colour& colour,
                              const std::function<bool(const TextLayout&)>& fits) const {
    if (TextLayout fullSize = Arrange(words, maxWidth, /*scale=*/1, colour); fits(fullSize)) return fullSize;
    constexpr int kSteps = 6;  // each step halves the range in which the largest scale that fits lies
    float tooLarge = 1, scale = std::min(smallest / size, 1.0f);
    for (int step = 0; step < kSteps; ++step) {
        const float middle = (scale + tooLarge) / 2;
        if (fits(Arrange(words, maxWidth, middle, colour)))
            scale = middle;
        else
            tooLarge = middle;
    }
    return Arrange(words, maxWidth, scale, colour);
}

// Lays out a text for a box of this size, as `overflow` says.
TextLayout TextWidget::Fit(const std::string& words, Vec2 room, const engine::Colour& colour) const {
    constexpr float kRoundingError = 0.5f;
    const bool wraps = overflow == Overflow::Wrap || overflow == Overflow::Shrink;
    const auto fits = [&](const TextLayout& layout) {
        if (!wraps && overflow != Overflow::OneLine) return true;
        const bool mindsHeight = overflow == Overflow::Shrink || layout.Lines().size() > 1;
        const bool fitsWidth = layout.Size().x <= room.x + kRoundingError;
        const bool fitsHeight = !mindsHeight || layout.Size().y <= room.y + kRoundingError;
        return fitsWidth && fitsHeight && !CutsWord(layout);
    };
    TextLayout all = Shrunk(words, wraps ? room.x : kInfinity, colour, fits);
    cache.isCutOff = !fits(all);
    if (overflow == Overflow::Cut && all.Size().x > room.x) {
        // Finds the most characters that fit together with "…".
        std::u32string signs = ToCodePoints(words);
        std::size_t low = 0, high = signs.size();
        while (low < high) {
            const std::size_t middle = (low + high + 1) / 2;
            const TextLayout tried =
                Arrange(ToUtf8(signs.substr(0, middle)) + "…", kInfinity, /*scale=*/1, colour);
            if (tried.Size().x <= room.x)
                low = middle;
            else
                high = middle - 1;
        }
        all = Arrange(ToUtf8(signs.substr(0, low)) + "…", kInfinity, /*scale=*/1, colour);
    }
    return all;
}

void TextWidget::PaintText(Painter& painter, const Rect& area, const engine::Colour& colour) const {
    if (Text().empty() || colour.a <= 0 || !painter.IsVisible(area.Grown(size))) return;
    // The layout doesn't contain the alpha, so a text that fades is not laid out again for each frame.
    const engine::Colour solid = colour.WithAlpha(1);
    const std::string counted = counts ? Counted() : std::string();
    const bool isSameRoom = cache.room.x == area.width && cache.room.y == area.height;
    if (!isSameRoom || !(cache.colour == solid) || cache.shown != counted) {
        cache.layout = Fit(counts ? counted : text, area.Size(), solid);
        cache.room = area.Size();
        cache.colour = solid;
        cache.shown = counted;
    }
    const Vec2 used = cache.layout.Size(), place = PlaceOf(align);
    const Vec2 corner = area.Corner() + (area.Size() - used) * place;
    cache.painted = {corner.x, corner.y, used.x, used.y};
    // The layout of a text that can wrap is as wide as the box, and contains the place of each line.
    const bool isPlaced = overflow == Overflow::Wrap || overflow == Overflow::Shrink;
    const auto kept = painter.Keep();
    painter.Fade(colour.a);
    painter.Text(cache.layout, {isPlaced ? area.x : corner.x, corner.y + used.y});
}

}  // namespace engine
