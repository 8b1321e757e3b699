#include "unused/ui/framework/tutorial/steps/action_tutorial.h"

namespace PimLibs::Tutorial {

void ActionTutorial::Execute() {
    Tutorial::Execute();
    procedure = RunAction("Action");
}

// A script that waits would go on blocking all touches.
void ActionTutorial::Abort() {
    if (procedure && !procedure->IsOver()) procedure->Kill();
}

}  // namespace PimLibs::Tutorial
