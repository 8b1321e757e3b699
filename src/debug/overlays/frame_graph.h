#pragma once

#include <deque>

#include "engine/ui/widget.h"

namespace Orvale {

// Draws a bar for each of the latest frames. The bar's height shows how long the frame took. A line marks a
// sixtieth of a second, which is the time of a smooth frame.
class FrameGraph final : public engine::Widget {
    DESCRIBED(engine::Widget)
public:
    void Paint(engine::Painter& painter, const engine::Rect& area) const override;

private:
    void OnFrame() override;
    std::deque<float> seconds;  // the times of the frames, the oldest first
};

}  // namespace Orvale
