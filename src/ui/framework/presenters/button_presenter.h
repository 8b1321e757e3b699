#pragma once

#include "ui/framework/presenters/view_presenter.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::Animation {
class IAnimationControl;
}

namespace PimLibs::UI::ViewPresenter {

// Posts a UI event when the player taps the engine::Button on the same object. Templates use the name
// "Button" for that widget, so this class has a longer name.
class ButtonPresenter : public ViewPresenter, public IEventSender {
    DESCRIBED(ViewPresenter)
public:
    bool AnswersBackKey() const override { return OSBackKey; }
    // PlayAnimAndOnClick is called when the player taps the button. OnClick posts the event.
    virtual void PlayAnimAndOnClick();
    virtual void OnClick();
    virtual void InvokeEngineEvent();  // acts as if the player had tapped the button

    // If this is set, a tap on the widget does nothing here. Other code calls the functions above.
    bool ExternalEventButton = false;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    bool IsInTopBackKeyView() const;
    void OnOutAnimationFinish(Animation::IAnimationControl& animation);

    std::string ButtonEventName;
    std::vector<std::string> EventParams;
    bool OSBackKey = false;  // whether the device's back key presses this button, too
    // Whether the view first plays its animation for closing. The event is then posted at the end of the
    // animation.
    bool PlayOutAnimation = false;
    // For buttons that act through handlers of the widget, and not through the UI event. InvokeEngineEvent
    // then clicks the widget, and no event is posted after the animation for closing. No template sets this.
    bool InvokeEngineButtonEvent = false;
};
using Button = ButtonPresenter;  // a short name for C++ code

}  // namespace PimLibs::UI::ViewPresenter
