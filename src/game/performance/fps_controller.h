#pragma once

#include "engine/animation/gradient.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Shows developers the frame rate and its lowest value, and lets them choose the rate that the game aims at.
class FPSController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ChangeInterval();         // chooses the next interval at which the panel is updated
    void ChangeTargetFrameRate();  // chooses the next rate that the game aims at

private:
    void OnCreate() override;
    void OnFrame() override;

    std::vector<float> intervals{1, 0.5f, 2};  // seconds
    std::vector<int> targetFrameRates{30, 60, 120};
    engine::Ref<engine::Label> TxtFPS, TxtFPSMin, TxtInterval, TxtTargetFrameRate;
    // The colours of the shown rates, from 0 to 60 frames a second.
    engine::Gradient gradient{engine::Colour::Hex(0xE2334D), engine::Colour::Hex(0x3FBF8A)};

    float timeleft = 1;  // seconds until the panel is updated
    int frames = 0;      // the frames since the last update
    std::size_t indexIntervals = 0, indextargetFrameRates = 0;
    float minFPS = 60;  // the lowest rate since the last update; never more than 60
};

}  // namespace Orvale
