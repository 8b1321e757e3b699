#pragma once

#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace PimLibs::UI {
class View;
}

namespace PimLibs::UI::ViewPresenter {

// A control that knows the view it stands in. There are no buttons among them yet.
class ViewPresenter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool AnswersBackKey() const { return false; }
    const engine::Ref<View>& GetParentView() const { return parentView; }

    engine::Ref<View> parentView;
};

// A bar that glides to its value.
class ProgressBar : public ViewPresenter {
    DESCRIBED(ViewPresenter)
public:
    void SetSliderValue(float share, bool atOnce);

    float SliderValue = 0;  // that is shown

private:
    void OnFrame() override;

    engine::Ref<engine::Image> ImageProgressBar;
    float value = 0;
    bool progressAnim = false;
};

}  // namespace PimLibs::UI::ViewPresenter
