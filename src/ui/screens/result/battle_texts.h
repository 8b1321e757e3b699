#pragma once

#include <string>

#include "engine/ui/text_widget.h"
#include "terms/mission_type.h"

namespace Orvale {

// Texts about a battle that several screens share: the banner at the end of the battle, the result screen and
// the pause menu.
struct BattleTexts {
    static constexpr int kFarm = 102276;  // the id of "Hijack"

    static int Outcome(MissionType type, bool isWin);  // the id of "Mission complete" and the like
    // The mission's mood, such as "Tonight: Restless". Empty unless `difficulty` is from 1 to 5.
    static std::string DifficultyLine(int difficulty);
    static std::string Clock(int seconds);  // "1:05"
    // Lets the label count from 0 to `result`, with a ticking sound. With `isTime` the number is in seconds
    // and shows as "1:05". Otherwise `extraText` follows the number, for example "%".
    static engine::Tween CountUp(engine::Label& label, int result, const std::string& extraText = {},
                                 bool isTime = false);
};

}  // namespace Orvale
