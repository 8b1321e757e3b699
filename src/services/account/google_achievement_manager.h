#pragma once

#include "terms/achievement_type.h"

namespace Orvale {

// The achievements of the platform's games service.
class GoogleAchievementManager {
public:
    static void Unlock(AchievementName achievement);
    static void AddPoints(AchievementName achievement, int points);
    static void ResetPoints(AchievementName achievement);
};

}  // namespace Orvale
