/*
 * Gets the button from outside: FindPresenter posts the step's event, and whoever hears it answers
 * with SetPresenterButton.
 */
#include "unused/ui/framework/tutorial/steps/click_custom_button_tutorial.h"

#include "ui/framework/ui_system.h"

namespace PimLibs::Tutorial {

ClickCustomButtonTutorial::ClickCustomButtonTutorial(TutorialManager& manager, const TutorialData& data)
    : ClickButtonTutorial(manager, data), eventName(data.GetValue("EventName")) {
    viewPresenterName = "Custom";
}

void ClickCustomButtonTutorial::FindPresenter(UI::View&) {
    BlockAllTouches(true);
    // With an empty name nobody is asked.
    if (!eventName.empty())
        UI::UISystem::GetEventManager().PostEvent(this, UI::UIEventType::Tutorial, eventName);
}

void ClickCustomButtonTutorial::SetPresenterButton(Presenter& presenter) {
    // An answer that comes in any other state is dropped.
    if (state == State::InitViewPresenter) InitTutorialPresenter(presenter);
}

}  // namespace PimLibs::Tutorial
