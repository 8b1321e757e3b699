#pragma once

#include "ui/framework/presenters/button_presenter.h"

namespace PimLibs::UI::ViewPresenter {

// A button that also runs the script that its view's flow has under the name of its object.
class ActionButton : public ButtonPresenter {
    DESCRIBED(ButtonPresenter)
public:
    void OnClick() override;
};

}  // namespace PimLibs::UI::ViewPresenter
