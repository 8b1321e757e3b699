#pragma once

#include <cstdint>

namespace Orvale {

// How far the player is in a family of achievements.
struct AchievementV2ItemData {
    int objectiveCount = 0;
    int claimCount = 0;              // steps whose reward was taken
    std::int64_t completedTime = 0;  // 0: not completed
};

}  // namespace Orvale
