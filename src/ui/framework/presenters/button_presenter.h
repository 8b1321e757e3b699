#pragma once

#include "ui/framework/presenters/view_presenter.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::Animation {
class IAnimationControl;
}

namespace PimLibs::UI::ViewPresenter {

// Posts the taps on the button beside it as UI events. In data "Button" is that widget, hence the longer
// name.
class ButtonPresenter : public ViewPresenter, public IEventSender {
    DESCRIBED(ViewPresenter)
public:
    bool AnswersBackKey() const override { return OSBackKey; }
    virtual void PlayAnimAndOnClick();
    virtual void InvokeEngineEvent();  // as if it were tapped
    virtual void OnClick();

    bool ExternalEventButton = false;  // its owner calls it, not the widget

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    bool IsInTopBackKeyView() const;
    void OnOutAnimationFinish(Animation::IAnimationControl& animation);

    std::string ButtonEventName;
    std::vector<std::string> EventParams;
    bool OSBackKey = false, PlayOutAnimation = false, InvokeEngineButtonEvent = false;
};
using Button = ButtonPresenter;

}  // namespace PimLibs::UI::ViewPresenter
