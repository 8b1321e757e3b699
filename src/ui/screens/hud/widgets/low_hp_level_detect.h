#pragma once

#include <vector>

#include "engine/core/tween.h"
#include "engine/ui/widget.h"

namespace Orvale {

// The glow at the edges of the screen while the player has little health. It pulses, and the less health he
// has, the stronger it is.
class LowHPLevelDetect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Sets how strongly the edges glow, and not their colour. `healthShare` is from 0 to 1. Above 0.5 each
    // pulse begins invisible.
    void SetColor(float healthShare);
    void SetColorAll(float alpha);  // lets all edges pulse, beginning with this opacity

private:
    void OnCreate() override;

    std::vector<engine::Ref<engine::ColouredWidget>> sprs;  // the edges
    // The opacity at which a pulse begins, for 10, 30 and 50 per cent of the health or less.
    float color10PercentHPalpha = 0, color30PercentHPalpha = 0, color50PercentHPalpha = 0;
    float tweenToAlphaValue = 0;    // the opacity to which each pulse goes
    float tweenToAlphaTime = 0.5f;  // seconds to get there

    // All edges pulse alike, so it is enough to remember one pulse, and the opacity at which it began.
    engine::Tween pulse;
    float pulseStart = 0;
};

}  // namespace Orvale
