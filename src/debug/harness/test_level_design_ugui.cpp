#include "debug/harness/test_level_design_ugui.h"

#include "debug/bot/player_auto_play.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(TestLevelDesignUGUI, profiles)

float TestLevelDesignUGUI::GetLimitRange() {
    return IsActive() && instance()->preset.LimitRange > 0 ? static_cast<float>(instance()->preset.LimitRange)
                                                           : engine::kInfinity;
}

void TestLevelDesignUGUI::SetProfileByDiff(int difficulty) {
    if (difficulty >= 0 && difficulty < std::ssize(profiles))
        DSystem::instance()->autoPlay().SetProfile(profiles[difficulty]);
}

}  // namespace Orvale
