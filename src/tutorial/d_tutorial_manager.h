#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The older, scripted tutorials. There are none yet.
class DTutorialManager {
public:
<<<<<<< HEAD
    static inline engine::PerRun<bool> isTutorialPlay, isSlowMotion;
    static bool IsStopCameraInTutorial() { return false; }
=======
    static inline engine::PerRun<bool> isTutorialPlay;
    static inline engine::PerRun<bool> isSlowMotion;  // a lesson holds the battle
>>>>>>> join
};

}  // namespace Orvale
