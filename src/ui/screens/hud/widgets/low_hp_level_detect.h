#pragma once

#include <vector>

#include "engine/core/tween.h"
#include "engine/ui/widget.h"

namespace Orvale {

// The edges of the screen, which throb the harder the less health the player has left.
class LowHPLevelDetect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetColor(float healthShare);
    void SetColorAll(float alpha);

private:
    void OnCreate() override;

    std::vector<engine::Ref<engine::ColouredWidget>> sprs;
    float color10PercentHPalpha = 0, color30PercentHPalpha = 0, color50PercentHPalpha = 0;
    float tweenToAlphaValue = 0, tweenToAlphaTime = 0.5f;

    engine::Tween throb;
    float throbsFrom = 0;
};

}  // namespace Orvale
