#pragma once

#include "ui/framework/presenters/button_presenter.h"

namespace PimLibs::UI::ViewPresenter {

// A button that also changes to the view that its view's flow has under the name of its object.
class ChangeViewButton : public ButtonPresenter {
    DESCRIBED(ButtonPresenter)
public:
    void OnClick() override;
};

}  // namespace PimLibs::UI::ViewPresenter
