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
    if (atOnce) ImageProgressBar->SetAmount(SliderValue = value);
}

void ProgressBar::OnFrame() {
    if (progressAnim) {
        progressAnim = std::abs(value - SliderValue) >= 0.01f;
        SliderValue = progressAnim ? engine::Lerp(SliderValue, value, engine::Time::Delta() * 4) : value;
    }
    ImageProgressBar->SetAmount(SliderValue);
}

}  // namespace PimLibs::UI::ViewPresenter
