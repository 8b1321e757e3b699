#pragma once

#include "engine/animation/gradient.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Shows developers the frame rate and the longest frame, and lets them set the rate to aim at.
class FPSController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ChangeInterval();  // at which it is shown
    void ChangeTargetFrameRate();

private:
    void OnCreate() override;
    void OnFrame() override;

    std::vector<float> intervals{1, 0.5f, 2};  // seconds
    std::vector<int> targetFrameRates{30, 60, 120};
    engine::Ref<engine::Label> TxtFPS, TxtFPSMin, TxtInterval, TxtTargetFrameRate;
    // From 0 to 60 frames a second.
    engine::Gradient gradient{engine::Colour::Hex(0xE2334D), engine::Colour::Hex(0x3FBF8A)};

    float timeleft = 1;
    int frames = 0;
    std::size_t indexIntervals = 0, indextargetFrameRates = 0;
    float minFPS = 60;
};

}  // namespace Orvale
