#include "ui/screens/hud/widgets/segment_ring.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace Orvale {

DESCRIBE(SegmentRing, count, percent, width, unlit)

void SegmentRing::Paint(engine::Painter& painter, const engine::Rect& area) const {
    constexpr float kEdge = 3;  // pixels at 1080 lines
    const float radius = area.width / 2, step = 360.0f / static_cast<float>(count);
    const float gap = std::min(step / 3, 8.0f);
    painter.Arc(area.Centre(), radius + kEdge, width + 2 * kEdge, engine::Palette::Ink.WithAlpha(0.55f));
    for (float from = 0; from < 360 - step / 2; from += step)
        painter.Arc(area.Centre(), radius, width, from < percent * 360 ? colour : unlit, from + gap / 2,
                    step - gap);
}

}  // namespace Orvale
