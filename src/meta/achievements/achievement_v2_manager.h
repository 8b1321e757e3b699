#pragma once

#include "terms/achievement2_type.h"

namespace Orvale {

// The achievements with several steps are switched off: nothing that is reported here is counted or stored.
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
