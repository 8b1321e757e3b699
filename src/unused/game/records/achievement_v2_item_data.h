#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Orvale {

// How far the player is in a family of achievements.
struct AchievementV2ItemData {
    int objectiveCount = 0;
    int claimCount = 0;              // steps whose reward was taken
    std::int64_t completedTime = 0;  // 0: not completed

    // "3;1", or "3;1;5" once it is completed. None while nothing has been counted.
    std::optional<std::string> ToText() const;
    static AchievementV2ItemData FromText(std::string_view text);  // what is no number reads as 0
};

}  // namespace Orvale
