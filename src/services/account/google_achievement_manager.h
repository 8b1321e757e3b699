#pragma once

#include <functional>
#include <string>
#include <vector>

#include "terms/achievement_type.h"

namespace Orvale {

struct ConfigGoogleAchievementRecord;

// The achievements of the platform's games service. What the player does counts in points, and so many make a
// step; the rest waits in the settings store. Without an account everything counts on this device only.
class GoogleAchievementManager {
public:
    using OnComplete = std::function<void(bool hasWorked)>;

    static void Unlock(AchievementName achievement, OnComplete onComplete = {});
    static void Increment(AchievementName achievement, int steps, OnComplete onComplete = {});
    static void AddPoints(AchievementName achievement, int points, OnComplete onComplete = {});
    // A point for each different one, until they make a step.
    static void AddPoints(AchievementName achievement, std::string_view point, OnComplete onComplete = {});
    static void ResetPoints(AchievementName achievement);

    static bool IsAuthenticated();
    static void EnsureAuthenticated(OnComplete onComplete);  // asks the player nothing
    static void ShowAchievementsUI();
    static void RefreshCache(OnComplete onComplete = {});  // from the account

    // As this device knows them, by the service's ids.
    static bool GetCachedUnlocked(const std::string& id);
    static float GetCachedPercent(const std::string& id);
    static int GetCachedSteps(const std::string& id);
    static int GetPendingPoints(const std::string& id);
    static std::vector<std::string> GetPendingStrings(const std::string& id);

private:
    static void Unlock(const std::string& id, OnComplete onComplete);
    static void Increment(const std::string& id, int steps, OnComplete onComplete);
    static void Report(const ConfigGoogleAchievementRecord& achievement, int steps, OnComplete onComplete);
};

}  // namespace Orvale
