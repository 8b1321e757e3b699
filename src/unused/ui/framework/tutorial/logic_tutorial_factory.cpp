/*
 * Makes the object that runs a step by comparing the data's Type with four fixed names, upper and
 * lower case included; "WaitViewNode", for example, gives a WaitViewTutorial.
 */
#include "unused/ui/framework/tutorial/logic_tutorial_factory.h"

#include "unused/ui/framework/tutorial/steps/action_tutorial.h"
#include "unused/ui/framework/tutorial/steps/click_custom_button_tutorial.h"
#include "unused/ui/framework/tutorial/steps/wait_view_tutorial.h"

namespace PimLibs::Tutorial {

std::shared_ptr<Tutorial> LogicTutorialFactory::CreateTutorial(TutorialManager& manager,
                                                               const TutorialData& data) {
    if (data.Type == "ActionTutorialNode") return std::make_shared<ActionTutorial>(manager, data);
    if (data.Type == "WaitViewNode") return std::make_shared<WaitViewTutorial>(manager, data);
    if (data.Type == "ClickButtonNode") return std::make_shared<ClickButtonTutorial>(manager, data);
    if (data.Type == "ClickCustomButtonNode")
        return std::make_shared<ClickCustomButtonTutorial>(manager, data);
    // A new kind of step needs its own line above, or its data ends here and the caller gets none.
    return nullptr;
}

}  // namespace PimLibs::Tutorial
