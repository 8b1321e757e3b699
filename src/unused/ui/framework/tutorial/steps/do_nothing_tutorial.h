#pragma once

#include "unused/ui/framework/tutorial/tutorial.h"

namespace PimLibs::Tutorial {

// Until somebody says that it is done. It has no `Type`: only a factory of one's own makes it.
class DoNothingTutorial : public Tutorial {
public:
    using Tutorial::Tutorial;
    void Done() { isDone = true; }
};

}  // namespace PimLibs::Tutorial
