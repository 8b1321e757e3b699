#include "debug/overlays/frame_graph.h"

#include <algorithm>

#include "debug/overlays/hud_fps.h"
#include "engine/core/time.h"
#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace Orvale {

DESCRIBE(FrameGraph)

namespace {
constexpr std::size_t kGraphBars = 120;
constexpr float kTallestBar = 1 / 15.0f, kSmoothFrame = 1 / 60.0f;  // seconds
}  // namespace

void FrameGraph::OnFrame() {
    seconds.push_back(engine::Time::UnscaledDelta());
    if (seconds.size() > kGraphBars) seconds.pop_front();
}

void FrameGraph::Paint(engine::Painter& painter, const engine::Rect& area) const {
    painter.Box(area, engine::Palette::Ink.WithAlpha(0.7f));
    const float width = area.width / kGraphBars;
    float x = area.x;
    for (const float frame : seconds) {
        painter.Box({x, area.y, width, area.height * std::min(frame / kTallestBar, 1.0f)},
                    HUDFPS::ColourOfRate(1 / std::max(frame, 0.001f)));
        x += width;
    }
    painter.Box({area.x, area.y + area.height * kSmoothFrame / kTallestBar, area.width, 2},
                engine::Palette::Text);
}

}  // namespace Orvale
