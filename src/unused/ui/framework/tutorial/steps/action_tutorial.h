#pragma once

#include "unused/ui/framework/tutorial/tutorial.h"

namespace PimLibs::Tutorial {

// "ActionTutorialNode": until its script "Action" has ended, in whatever way.
class ActionTutorial : public Tutorial {
public:
    using Tutorial::Tutorial;
    void Execute() override;
    void Update() override { isDone = !procedure || procedure->IsOver(); }
    void Abort() override;

private:
    std::shared_ptr<UI::Action::Procedure> procedure;
};

}  // namespace PimLibs::Tutorial
