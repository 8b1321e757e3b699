#pragma once

#include "ui/framework/presenters/view_presenter.h"

namespace engine {
class Image;
}

namespace PimLibs::UI::ViewPresenter {

// A bar that glides to its value.
class ProgressBar : public ViewPresenter {
    DESCRIBED(ViewPresenter)
public:
    void SetSliderValue(float share, bool atOnce);

    float SliderValue = 0;  // that is shown

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::Image> ImageProgressBar;
    float value = 0;
    bool progressAnim = false;
};

}  // namespace PimLibs::UI::ViewPresenter
