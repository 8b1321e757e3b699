#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tests/support/mystery_board.h"
#include "unused/config/tables/progress/config_achievement_v2.h"
#include "unused/config/tables/progress/config_medal.h"

namespace Orvale::test {

// Fills the screens of the features that are switched off, and knows what they show then.
struct SwitchedOffData {
    explicit SwitchedOffData(engine::SceneObject& screen);

    std::vector<std::string> expected;
    float seconds = 0.1f;  // until they do

private:
    MedalRecord medal;
    FeatRecord feat;
    AchievementGroupV2Record group;
    std::optional<MysteryBoard> board;
    ConfigMysteryReward mystery;
};

}  // namespace Orvale::test
