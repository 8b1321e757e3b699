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

constexpr float kCountTime = 0.7f;

bool IsDigit(char sign) { return sign >= '0' && sign <= '9'; }

// All its digits as one number: 1250 for "+12.50 %".
double DigitsOf(std::string_view text) {
    double number = 0;
    for (const char sign : text)
        if (IsDigit(sign)) number = number * 10 + (sign - '0');
    return number;
}

// The other way round, without leading zeros and the separators between them.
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
        const std::string pattern = Texts::Find(textId).value_or(Format("E:{0}", textId));
        if (!pattern.empty()) textsVersion = Texts::Version();
        text = filling ? filling(pattern) : pattern;
        known = {};
    }
    return text;
}

void TextWidget::SetText(const FormatArgument& value) {
    std::string next = Adopt(value.ToText({}));
    textId = 0;
    if (next == text) return;
    if (counts) countFrom = countStart < 0 ? countFrom : DigitsOf(Counted());
    countStart = -1;
    text = std::move(next);
    TextChanged();
}

void TextWidget::ShowTextOf(int id, Filling next) {
    if (id == textId && !next && !filling) return;
    const std::string before = text;
    const Known wasKnown = known;
    textId = id;
    filling = std::move(next);
    textsVersion = 0;
    if (Text() == before)
        known = wasKnown;
    else
        TextChanged();
}

std::string TextWidget::Counted() const {
    if (countStart < 0) countStart = Time::UnscaledNow();
    const float done = (Time::UnscaledNow() - countStart) / kCountTime;
    const double end = DigitsOf(Text());
    if (done >= 1 || countFrom >= end) return Text();
    return WithDigits(Text(), std::floor(countFrom + (end - countFrom) * Eased(Ease::OutCubic, done)));
}

void TextWidget::SetTextSize(float next) {
    if (std::exchange(size, next) != next) TextChanged();
}
void TextWidget::SetAlign(engine::Align next) {
    if (std::exchange(align, next) != next) TextChanged();
}
void TextWidget::SetColours(const engine::Colour& top, const engine::Colour& atFoot) {
    SetColour(top);
    foot = atFoot;
    known = {};
}
void TextWidget::TextChanged() {
    known = {};
    ContentChanged();
}

namespace {

bool CutsWord(const TextLayout& layout) {
    const auto& lines = layout.Lines();
    for (std::size_t i = 1; i < lines.size(); ++i) {
        if (lines[i].begin != lines[i - 1].end || lines[i].begin == 0) continue;
        const char32_t before = layout.Letters()[static_cast<std::size_t>(lines[i].begin) - 1].sign;
        if (before != U'-' && before < 0x2E80) return true;
    }
    return false;
}

}  // namespace

TextLayout TextWidget::Arrange(std::string_view what, float maxWidth, float scale,
                               const engine::Colour& colour) const {
    const TextStyle style{size, bold, slanted, spacing, colour, std::min(edge, size / 9) * scale};
    auto runs = ParseTags(what, style);
    for (TextRun& run : runs) {
        run.style.size *= scale;
        if (capitals) run.text = ToUpper(run.text);
        if (run.style.colour == colour) run.style.foot = foot;
    }
    const Vec2 place = PlaceOf(align);
    const TextAlign side = place.x == 0   ? TextAlign::Left
                           : place.x == 1 ? TextAlign::Right
                                          : TextAlign::Centre;
    return TextLayout(runs, maxWidth, side, lineSpacing);
}

Vec2 TextWidget::TextSize(float maxWidth) const {
    const std::string& now = Text();
    if (overflow != Overflow::Wrap && overflow != Overflow::Shrink) maxWidth = kInfinity;
    const auto measure = [&](float width) {
        const Vec2 exact = Shrunk(now, width, Palette::Text, std::not_fn(CutsWord)).Size();
        return Vec2{std::ceil(exact.x), exact.y};
    };
    if (!known.isMeasured) {
        known.isMeasured = true;
        known.natural = measure(kInfinity);
    }
    if (known.natural.x <= maxWidth) return known.natural;
    if (known.maxWidth != maxWidth) {
        known.maxWidth = maxWidth;
        known.wrapped = measure(maxWidth);
    }
    return known.wrapped;
}

// As large as it fits, or as small as it may become.
TextLayout TextWidget::Shrunk(std::string_view what, float maxWidth, const engine::Colour& colour,
                              const std::function<bool(const TextLayout&)>& fits) const {
    if (TextLayout whole = Arrange(what, maxWidth, 1, colour); fits(whole)) return whole;
    float tooLarge = 1, scale = std::min(smallest / size, 1.0f);
    for (int step = 0; step < 6; ++step) {
        const float middle = (scale + tooLarge) / 2;
        (fits(Arrange(what, maxWidth, middle, colour)) ? scale : tooLarge) = middle;
    }
    return Arrange(what, maxWidth, scale, colour);
}

TextLayout TextWidget::Fit(const std::string& what, Vec2 room, const engine::Colour& colour) const {
    const bool wraps = overflow == Overflow::Wrap || overflow == Overflow::Shrink;
    const auto fits = [&](const TextLayout& layout) {
        if (!wraps && overflow != Overflow::OneLine) return true;
        const bool mindsHeight = overflow == Overflow::Shrink || layout.Lines().size() > 1;
        return layout.Size().x <= room.x + 0.5f && (!mindsHeight || layout.Size().y <= room.y + 0.5f) &&
               !CutsWord(layout);
    };
    TextLayout all = Shrunk(what, wraps ? room.x : kInfinity, colour, fits);
    known.isCutOff = !fits(all);
    if (overflow == Overflow::Cut && all.Size().x > room.x) {
        std::u32string signs = ToCodePoints(what);
        std::size_t low = 0, high = signs.size();
        while (low < high) {
            const std::size_t middle = (low + high + 1) / 2;
            const TextLayout tried = Arrange(ToUtf8(signs.substr(0, middle)) + "…", kInfinity, 1, colour);
            if (tried.Size().x <= room.x)
                low = middle;
            else
                high = middle - 1;
        }
        all = Arrange(ToUtf8(signs.substr(0, low)) + "…", kInfinity, 1, colour);
    }
    return all;
}

void TextWidget::PaintText(Painter& painter, const Rect& area, const engine::Colour& colour) const {
    if (Text().empty() || colour.a <= 0 || !painter.IsVisible(area.Grown(size))) return;
    const engine::Colour solid = colour.WithAlpha(1);
    const std::string counted = counts ? Counted() : std::string();
    if (known.room.x != area.width || known.room.y != area.height || !(known.colour == solid) ||
        known.shown != counted) {
        known.layout = Fit(counts ? counted : text, area.Size(), solid);
        known.room = area.Size();
        known.colour = solid;
        known.shown = counted;
    }
    const Vec2 used = known.layout.Size(), place = PlaceOf(align);
    const Vec2 corner = area.Corner() + (area.Size() - used) * place;
    known.painted = {corner.x, corner.y, used.x, used.y};
    // Wrapped lines are placed within the width of the box already.
    const bool isPlaced = overflow == Overflow::Wrap || overflow == Overflow::Shrink;
    const auto kept = painter.Keep();
    painter.Fade(colour.a);
    painter.Text(known.layout, {isPlaced ? area.x : corner.x, corner.y + used.y});
}

}  // namespace engine
