#pragma once

#include "unused/ui/framework/tutorial/tutorial.h"

namespace PimLibs::Tutorial {

// "WaitViewNode": until its view is open.
class WaitViewTutorial : public Tutorial {
public:
    using Tutorial::Tutorial;
    void Update() override { isDone = viewPath.empty() || OpenView(); }
};

}  // namespace PimLibs::Tutorial
