#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The older, scripted tutorials. There are none yet.
class DTutorialManager {
public:
    static inline engine::PerRun<bool> isTutorialPlay;
    static inline engine::PerRun<bool> isSlowMotion;  // a lesson holds the battle
};

}  // namespace Orvale
