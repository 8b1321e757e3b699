#include "engine/ui/text_widget.h"

#include "engine/render/painter.h"
#include "engine/render/rich_text.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(TextWidget, text, size, bold, slanted, capitals, edge, spacing, lineSpacing, align, overflow,
         smallest)
DESCRIBE(Label)

Label::Label() : TextWidget(Palette::Text) {}

void TextWidget::SetText(const FormatArgument& value) {
    std::string next = value.ToText({});
    if (next == text) return;
    text = std::move(next);
    TextChanged();
}
void TextWidget::SetTextSize(float next) {
    if (std::exchange(size, next) != next) TextChanged();
}
void TextWidget::SetAlign(engine::Align next) {
    if (std::exchange(align, next) != next) TextChanged();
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
    const TextStyle style{size, bold, slanted, spacing, colour, edge};
    auto runs = ParseTags(what, style);
    for (TextRun& run : runs) {
        run.style.size *= scale;
        if (capitals) run.text = ToUpper(run.text);
    }
    const Vec2 place = PlaceOf(align);
    const TextAlign side = place.x == 0   ? TextAlign::Left
                           : place.x == 1 ? TextAlign::Right
                                          : TextAlign::Centre;
    return TextLayout(runs, maxWidth, side, lineSpacing);
}

Vec2 TextWidget::TextSize(float maxWidth) const {
    if (overflow == Overflow::StandOut || overflow == Overflow::Cut) maxWidth = kInfinity;
    const auto measure = [this](float width) {
        const Vec2 exact = Arrange(text, width, 1, Palette::Text).Size();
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

TextLayout TextWidget::Fit(Vec2 room, const engine::Colour& colour) const {
    const float wrapAt = overflow == Overflow::Wrap || overflow == Overflow::Shrink ? room.x : kInfinity;
    TextLayout all = Arrange(text, wrapAt, 1, colour);
    const auto fits = [&](const TextLayout& layout) {
        return layout.Size().x <= room.x + 0.5f && layout.Size().y <= room.y + 0.5f && !CutsWord(layout);
    };
    if (overflow == Overflow::Shrink && !fits(all)) {
        const float least = std::min(smallest / size, 1.0f);
        float tooLarge = 1, scale = least;
        for (int step = 0; step < 6; ++step) {
            const float middle = (scale + tooLarge) / 2;
            const TextLayout tried = Arrange(text, room.x, middle, colour);
            (fits(tried) ? scale : tooLarge) = middle;
        }
        all = Arrange(text, room.x, scale, colour);
    }
    if (overflow == Overflow::Cut && all.Size().x > room.x) {
        std::u32string signs = ToCodePoints(text);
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
    if (text.empty() || colour.a <= 0 || !painter.IsVisible(area.Grown(size))) return;
    const engine::Colour solid = colour.WithAlpha(1);
    if (known.room.x != area.width || known.room.y != area.height || !(known.colour == solid)) {
        known.layout = Fit(area.Size(), solid);
        known.room = area.Size();
        known.colour = solid;
    }
    const Vec2 used = known.layout.Size(), place = PlaceOf(align);
    // Wrapped lines are placed within the width of the box already.
    const bool isPlaced = overflow == Overflow::Wrap || overflow == Overflow::Shrink;
    const float left = isPlaced ? area.x : area.x + (area.width - used.x) * place.x;
    const auto kept = painter.Keep();
    painter.Fade(colour.a);
    painter.Text(known.layout, {left, area.y + used.y + (area.height - used.y) * place.y});
}

}  // namespace engine
