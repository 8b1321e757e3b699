#pragma once

#include <deque>

#include "engine/ui/widget.h"

namespace Orvale {

// A bar for the length of each of the latest frames, with a line at a sixtieth of a second.
class FrameGraph final : public engine::Widget {
    DESCRIBED(engine::Widget)
public:
    void Paint(engine::Painter& painter, const engine::Rect& area) const override;

private:
    void OnFrame() override;
    std::deque<float> seconds;
};

}  // namespace Orvale
