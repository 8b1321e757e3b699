#include "ui/framework/presenters/progress_bar.h"

#include <cmath>

#include "engine/core/time.h"
#include "engine/ui/image.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(ProgressBar, ImageProgressBar, SliderValue)

void ProgressBar::OnSceneStart() { ImageProgressBar->SetAmount(SliderValue); }

void ProgressBar::SetSliderValue(float share, bool atOnce) {
    value = engine::Clamp01(share);
    progressAnim = !atOnce;
    if (!atOnce) return;
    SliderValue = value;
    ImageProgressBar->SetAmount(SliderValue);
}

// The bar moves quickly at first, and more slowly the nearer it is to its goal.
void ProgressBar::OnFrame() {
    constexpr float kSpeed = 4;         // a larger number makes the bar quicker
    constexpr float kSmallest = 0.01f;  // share of the bar; if less is left, the bar jumps to its goal
    if (progressAnim) {
        progressAnim = std::abs(value - SliderValue) >= kSmallest;
        SliderValue = progressAnim ? engine::Lerp(SliderValue, value, engine::Time::Delta() * kSpeed) : value;
    }
    ImageProgressBar->SetAmount(SliderValue);
}

}  // namespace PimLibs::UI::ViewPresenter
