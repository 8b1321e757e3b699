#pragma once

#include "unused/ui/framework/tutorial/steps/click_button_tutorial.h"

namespace PimLibs::Tutorial {

// "ClickCustomButtonNode": the same, but it asks for its button with the UI event "EventName" until somebody
// answers.
class ClickCustomButtonTutorial : public ClickButtonTutorial, public UI::IEventSender {
public:
    ClickCustomButtonTutorial(TutorialManager& manager, const TutorialData& data);
    void SetPresenterButton(Presenter& presenter);

private:
    void FindPresenter(UI::View& view) override;

    std::string eventName;
};

}  // namespace PimLibs::Tutorial
