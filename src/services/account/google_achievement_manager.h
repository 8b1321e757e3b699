#pragma once

#include <functional>
#include <string>
#include <vector>

#include "terms/achievement_type.h"

namespace Orvale {

struct ConfigGoogleAchievementRecord;

// The achievements of the platform's games service.
//
// The service knows steps: "kill 1,000 zombies" can be ten steps of 100. The game counts points, here the
// kills. When there are enough points for a step (`TriggerValue` in the table), this class reports the step.
// The remaining points are "pending", and wait in the settings store for the next step. An achievement of the
// type Unlock is reached with its first step.
//
// If the player is not signed in, a step is noted on this device only, and never reported later.
class GoogleAchievementManager {
public:
    // `hasWorked` is false if a report has not reached the service. For EnsureAuthenticated it says whether
    // the player is signed in.
    using OnComplete = std::function<void(bool hasWorked)>;

    // Unlock and Increment report to the service at once. AddPoints reports only whole steps.
    static void Unlock(AchievementName achievement, OnComplete onComplete = {});
    static void Increment(AchievementName achievement, int steps, OnComplete onComplete = {});
    static void AddPoints(AchievementName achievement, int points, OnComplete onComplete = {});
    // For achievements that count different things, such as the scenes in which the player has fought.
    // `point` is the name of such a thing. A name that is pending already adds nothing.
    static void AddPoints(AchievementName achievement, std::string_view point, OnComplete onComplete = {});
    static void ResetPoints(AchievementName achievement);  // drops the pending points; steps stay

    static bool IsAuthenticated();
    // Signs the player in if he has signed in before. Never shows him a question.
    static void EnsureAuthenticated(OnComplete onComplete);
    static void ShowAchievementsUI();  // opens the list that the service itself shows
    // Copies the player's progress from the service to this device.
    static void RefreshCache(OnComplete onComplete = {});

    // What this device has stored about an achievement. `id` is the service's id, from the table.
    static bool GetCachedUnlocked(const std::string& id);
    static float GetCachedPercent(const std::string& id);  // 100 if unlocked, else 0
    static int GetCachedSteps(const std::string& id);
    static int GetPendingPoints(const std::string& id);
    static std::vector<std::string> GetPendingStrings(const std::string& id);

private:
    static void Unlock(const std::string& id, OnComplete onComplete);
    static void Increment(const std::string& id, int steps, OnComplete onComplete);
    // Reports whole steps. For an achievement of the type Unlock, any number of steps unlocks it.
    static void Report(const ConfigGoogleAchievementRecord& achievement, int steps, OnComplete onComplete);
};

}  // namespace Orvale
