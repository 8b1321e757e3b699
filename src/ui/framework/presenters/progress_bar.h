#pragma once

#include "ui/framework/presenters/view_presenter.h"

namespace engine {
class Image;
}

namespace PimLibs::UI::ViewPresenter {

// A bar that shows a part of a whole, from 0 to 1. The bar moves to a new value, or jumps there if `atOnce`
// is set.
class ProgressBar : public ViewPresenter {
    DESCRIBED(ViewPresenter)
public:
    void SetSliderValue(float share, bool atOnce);

    float SliderValue = 0;  // what the bar shows now

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::Image> ImageProgressBar;
    float value = 0;            // the goal of the movement
    bool progressAnim = false;  // whether the bar is moving
};

}  // namespace PimLibs::UI::ViewPresenter
