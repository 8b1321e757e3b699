#include "ui/screens/hud/widgets/segment_ring.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace Orvale {

DESCRIBE(SegmentRing, count, percent, width, unlit)

void SegmentRing::Paint(engine::Painter& painter, const engine::Rect& area) const {
    constexpr float kEdge = 3;       // how far the dark ring below stands out, in pixels at 1080 lines
    constexpr float kWidestGap = 8;  // degrees
    const float radius = area.width / 2;
    const float step = 360.0f / static_cast<float>(count);  // degrees from one segment to the next
    const float gap = std::min(step / 3, kWidestGap);
    painter.Arc(area.Centre(), radius + kEdge, width + 2 * kEdge, engine::Palette::Ink.WithAlpha(0.55f));
    // Rounding errors add up in `from`, and could lead to one segment too many. So the loop ends half a step
    // before the full circle.
    for (float from = 0; from < 360 - step / 2; from += step) {
        const bool isLit = from < percent * 360;
        painter.Arc(area.Centre(), radius, width, isLit ? colour : unlit, from + gap / 2, step - gap);
    }
}

}  // namespace Orvale
