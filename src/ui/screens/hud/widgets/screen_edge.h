#pragma once

#include "engine/ui/widget.h"

namespace Orvale {

// A glow that comes in from all edges of its box.
class ScreenEdge : public engine::ColouredWidget {
    DESCRIBED(engine::ColouredWidget)
public:
    void Paint(engine::Painter& painter, const engine::Rect& area) const override;

private:
    float depth = 240, rim = 60;
};

}  // namespace Orvale
