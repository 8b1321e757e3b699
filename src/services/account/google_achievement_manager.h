#pragma once

#include <string>

#include "terms/achievement_type.h"

namespace Orvale {

// The achievements of the platform's games service.
class GoogleAchievementManager {
public:
    static void Unlock(AchievementName achievement);
    static void AddPoints(AchievementName achievement, int points);
    static void AddDistinct(AchievementName achievement,
                            const std::string& item);  // a point for each new one
    static void ResetPoints(AchievementName achievement);
};

}  // namespace Orvale
