#pragma once

#include "terms/achievement2_type.h"

namespace Orvale {

// Achievements with several steps. They are switched off, but the game still reports to them. So all of these
// functions do nothing, and ignore their arguments.
class AchievementV2Manager {
public:
    static constexpr bool IsOn = false;

    static void Counter(Achievement2Type, int /*extra*/ = 0) {}
    static void UpdateCounter(Achievement2Type, int /*value*/, int /*extra*/ = 0,
                              bool /*checkNewData*/ = false,
                              Achievement2Type /*paired*/ = Achievement2Type::None,
                              bool /*checkGreater*/ = false) {}
    static void CheckUnlock(Achievement2UnlockCond, int /*value*/ = 0, int /*compareValue*/ = 0) {}
    static void ReachEndlessWave(int /*wave*/) {}
};

}  // namespace Orvale
