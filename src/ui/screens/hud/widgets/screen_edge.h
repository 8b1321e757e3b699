#pragma once

#include "engine/ui/widget.h"

namespace Orvale {

// A glow along all four edges of its box, which fades towards the middle. The HUD uses this as a warning when
// the player has little health.
class ScreenEdge : public engine::ColouredWidget {
    DESCRIBED(engine::ColouredWidget)
public:
    void Paint(engine::Painter& painter, const engine::Rect& area) const override;

private:
    float depth = 240;  // how far the glow reaches inwards, in pixels at 1080 lines
    float rim = 60;     // how far the lighter rim at the very edge reaches, in the same unit
};

}  // namespace Orvale
