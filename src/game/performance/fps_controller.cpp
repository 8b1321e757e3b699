#include "game/performance/fps_controller.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/render/display.h"

namespace Orvale {

DESCRIBE(FPSController, intervals, targetFrameRates, TxtFPS, TxtFPSMin, TxtInterval, TxtTargetFrameRate,
         gradient, ChangeInterval, ChangeTargetFrameRate)

namespace {
constexpr float kFullRate = 60;  // frames a second at the end of `gradient`
}

// Both calls go on to the next value, so the panel starts with the second value of each list.
void FPSController::OnCreate() {
    ChangeInterval();
    ChangeTargetFrameRate();
}

void FPSController::ChangeInterval() {
    indexIntervals = (indexIntervals + 1) % intervals.size();
    TxtInterval->SetText("{0:n1}", intervals[indexIntervals]);
}

void FPSController::ChangeTargetFrameRate() {
    indextargetFrameRates = (indextargetFrameRates + 1) % targetFrameRates.size();
    const int rate = targetFrameRates[indextargetFrameRates];
    TxtTargetFrameRate->SetText("{0:n0}", rate);
    engine::Display::Settings().waitsForScreen = false;
    engine::Display::Settings().frameRate = rate;
}

void FPSController::OnFrame() {
    const float delta = engine::Time::UnscaledDelta();
    timeleft -= delta;
    ++frames;
    minFPS = std::min(minFPS, 1 / delta);
    if (timeleft > 0) return;

    const auto show = [this](engine::Label& label, float rate) {
        label.SetText("{0:n0}", rate);
        label.SetColour(gradient.At(rate / kFullRate));
    };
    show(*TxtFPSMin, minFPS);
    // The first rate, and the first after a change of the interval, are wrong: their frames were counted for
    // a longer or shorter time than the interval.
    show(*TxtFPS, static_cast<float>(frames) / intervals[indexIntervals]);
    frames = 0;
    minFPS = kFullRate;
    timeleft += intervals[indexIntervals];
}

}  // namespace Orvale
