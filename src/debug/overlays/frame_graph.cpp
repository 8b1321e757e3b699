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
constexpr float kShortestFrame = 0.001f;                            // seconds; avoids a division by 0
constexpr float kLineWidth = 2;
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
        const float height = area.height * std::min(frame / kTallestBar, 1.0f);
        const float framesPerSecond = 1 / std::max(frame, kShortestFrame);
        painter.Box({x, area.y, width, height}, HUDFPS::ColourOfRate(framesPerSecond));
        x += width;
    }
    // Where the line is. Its own height is kLineWidth.
    const float lineHeight = area.y + area.height * kSmoothFrame / kTallestBar;
    painter.Box({area.x, lineHeight, area.width, kLineWidth}, engine::Palette::Text);
}

}  // namespace Orvale
