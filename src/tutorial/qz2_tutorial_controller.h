#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The tutorial that leads through the map and the shop. It has no lessons yet, so it never runs.
class QZ2TutorialController {
public:
    static inline engine::PerRun<float> TimeStartGame, TimeStartLoading;  // real seconds

    static bool IsRunning() { return false; }
    static void StartTutorial() {}
};

}  // namespace Orvale
