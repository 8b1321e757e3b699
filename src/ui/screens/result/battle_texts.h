#pragma once

#include <string>

#include "engine/ui/text_widget.h"
#include "terms/mission_type.h"

namespace Orvale {

// What the banner at the end, the result and the pause screen say of a battle.
struct BattleTexts {
    static constexpr int kFarm = 102276;

    static int Outcome(MissionType type, bool isWin);  // the id of "Mission complete" and the like
    static std::string DifficultyLine(int difficulty);
    static std::string Clock(int seconds);  // "1:05"
    // From 0, with the sound of a tally. `extraText` follows the number.
    static engine::Tween CountUp(engine::Label& label, int result, const std::string& extraText = {},
                                 bool isTime = false);
};

}  // namespace Orvale
