#include "services/account/google_achievement_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/progress/config_google_achievement.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/math/numbers.h"
#include "engine/services/games_service.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

using engine::Format, engine::GamesService, engine::SettingsStore;

namespace {

// Keys of the settings store. The achievement's id follows.
const std::string kUnlockedKey = "ga_unlocked_", kPercentKey = "ga_percent_", kStepsKey = "ga_steps_";
const std::string kPendingKey = "GA_pending_", kPendingNamesKey = "GA_pending_str_";

engine::PerRun<bool> isAuthenticating;  // a sign-in has begun and has not ended

// The achievement's row in the table. If there is none, the log shows an error and the result is nullptr.
const ConfigGoogleAchievementRecord* RecordOf(AchievementName name) {
    const auto* record =
        ConfigManager::instance()->configGoogleAchievement()->GetConfigByAchievementType(name);
    if (record && !record->ID.empty()) return record;
    engine::log::Error(Format("--> achievement: Invalid AchievementType {0}", name));
    return nullptr;
}

void Tell(const GoogleAchievementManager::OnComplete& onComplete, bool hasWorked) {
    if (onComplete) onComplete(hasWorked);
}

void NoteUnlocked(const std::string& id) {
    SettingsStore::SetInt(kUnlockedKey + id, 1);
    SettingsStore::SetFloat(kPercentKey + id, 100);
}
void NoteSteps(const std::string& id, int newSteps) {
    const int steps = engine::AddClamped(GoogleAchievementManager::GetCachedSteps(id), newSteps);
    SettingsStore::SetInt(kStepsKey + id, steps);
}

// Waits until a sign-in that already runs has ended, but not longer than `kLongestWait`.
void WaitForAccount(GoogleAchievementManager::OnComplete onComplete) {
    constexpr float kPeriod = 0.05f, kLongestWait = 3;  // seconds
    const float end = engine::Time::RealNow() + kLongestWait;
    const auto timer = std::make_shared<engine::Subscription>();
    *timer = engine::Timer::EveryReal(kPeriod, [=] {
        if (*isAuthenticating && engine::Time::RealNow() < end) return;
        // The timer owns this lambda, and Dispose destroys the timer. The copy keeps the subscription until
        // Dispose has returned.
        const auto subscription = timer;
        subscription->Dispose();
        onComplete(GoogleAchievementManager::IsAuthenticated());
    });
}

}  // namespace

bool GoogleAchievementManager::GetCachedUnlocked(const std::string& id) {
    return SettingsStore::GetInt(kUnlockedKey + id) == 1;
}
float GoogleAchievementManager::GetCachedPercent(const std::string& id) {
    return SettingsStore::GetFloat(kPercentKey + id);
}
int GoogleAchievementManager::GetCachedSteps(const std::string& id) {
    return SettingsStore::GetInt(kStepsKey + id);
}
int GoogleAchievementManager::GetPendingPoints(const std::string& id) {
    return SettingsStore::GetInt(kPendingKey + id);
}
std::vector<std::string> GoogleAchievementManager::GetPendingStrings(const std::string& id) {
    return engine::Split(SettingsStore::GetText(kPendingNamesKey + id), "|", engine::EmptyParts::Drop);
}

// ---- The account

bool GoogleAchievementManager::IsAuthenticated() { return !GamesService::Current().UserId().empty(); }

// `isLoginGoogle` is set from the player's first sign-in until he signs out.
void GoogleAchievementManager::EnsureAuthenticated(OnComplete onComplete) {
    if (IsAuthenticated()) return onComplete(true);
    if (!GameHub::instance()->userData->isLoginGoogle) return onComplete(false);
    if (std::exchange(*isAuthenticating, true)) return WaitForAccount(std::move(onComplete));
    GamesService::Current().SignIn(/*isSilent=*/true, [onComplete](bool hasWorked) {
        isAuthenticating = false;
        if (hasWorked) {
            engine::log::Info("[GAchievement] Signed in to Social platform");
            RefreshCache();
        } else {
            engine::log::Warning("[GAchievement] Sign-in failed");
        }
        onComplete(hasWorked);
    });
}

void GoogleAchievementManager::ShowAchievementsUI() {
    EnsureAuthenticated([](bool hasWorked) {
        if (hasWorked) return GamesService::Current().ShowAchievements();
        engine::log::Warning("[GAchievement] Not authenticated; cannot show achievements UI");
    });
}

void GoogleAchievementManager::RefreshCache(OnComplete onComplete) {
    if (!IsAuthenticated()) return Tell(onComplete, false);
    using States = std::vector<engine::AchievementState>;
    GamesService::Current().LoadAchievements([onComplete](const States& achievements) {
        for (const engine::AchievementState& state : achievements) {
            if (state.isUnlocked) NoteUnlocked(state.id);
            // This device can have more steps, from times without a sign-in.
            SettingsStore::SetInt(kStepsKey + state.id, std::max(state.steps, GetCachedSteps(state.id)));
        }
        Tell(onComplete, !achievements.empty());  // the list is empty if the service has failed
    });
}

// ---- Reports to the service. If the player is not signed in, the progress is noted on this device only. If
// the service refuses a report, the progress is lost. No report is repeated.

void GoogleAchievementManager::Unlock(const std::string& id, OnComplete onComplete) {
    engine::log::Info("--> achievement: unlock " + id);
    EnsureAuthenticated([=](bool isSignedIn) {
        if (!isSignedIn) {
            NoteUnlocked(id);
            return Tell(onComplete, false);
        }
        GamesService::Current().Unlock(id, [=](bool hasWorked) {
            if (hasWorked) NoteUnlocked(id);
            Tell(onComplete, hasWorked);
        });
    });
}

void GoogleAchievementManager::Increment(const std::string& id, int steps, OnComplete onComplete) {
    engine::log::Info(Format("--> achievement: increase {0} {1} step", id, steps));
    if (steps < 1) return Tell(onComplete, false);
    EnsureAuthenticated([=](bool isSignedIn) {
        if (!isSignedIn) {
            NoteSteps(id, steps);
            return Tell(onComplete, false);
        }
        GamesService::Current().AddSteps(id, steps, [=](bool hasWorked) {
            if (hasWorked) NoteSteps(id, steps);
            Tell(onComplete, hasWorked);
        });
    });
}

void GoogleAchievementManager::Unlock(AchievementName achievement, OnComplete onComplete) {
    if (const auto* record = RecordOf(achievement)) Unlock(record->ID, std::move(onComplete));
}
void GoogleAchievementManager::Increment(AchievementName achievement, int steps, OnComplete onComplete) {
    if (const auto* record = RecordOf(achievement)) Increment(record->ID, steps, std::move(onComplete));
}

// ---- Points. The pending points are stored before the report, so that no point counts for two steps.

void GoogleAchievementManager::Report(const ConfigGoogleAchievementRecord& achievement, int steps,
                                      OnComplete onComplete) {
    SettingsStore::Flush();
    if (steps < 1) return Tell(onComplete, true);  // no step is complete yet, which is no failure
    if (achievement.AchievementType == AchievementType::Unlock)
        Unlock(achievement.ID, std::move(onComplete));
    else
        Increment(achievement.ID, steps, std::move(onComplete));
}

void GoogleAchievementManager::AddPoints(AchievementName achievement, int points, OnComplete onComplete) {
    const auto* record = RecordOf(achievement);
    if (!record || points < 1) return Tell(onComplete, false);
    const int total = GetPendingPoints(record->ID) + points;
    const int pointsPerStep = std::max(record->TriggerValue, 1);
    SettingsStore::SetInt(kPendingKey + record->ID, total % pointsPerStep);
    Report(*record, total / pointsPerStep, std::move(onComplete));
}

void GoogleAchievementManager::AddPoints(AchievementName achievement, std::string_view point,
                                         OnComplete onComplete) {
    const auto* record = RecordOf(achievement);
    const std::string name(engine::Trim(point));
    if (!record || name.empty()) return Tell(onComplete, false);
    std::vector<std::string> names = GetPendingStrings(record->ID);
    if (IsOneOf(name, names)) return Tell(onComplete, true);
    names.push_back(name);
    const int namesPerStep = std::max(record->TriggerValue, 1);
    const int steps = static_cast<int>(std::ssize(names)) / namesPerStep;
    names.erase(names.begin(), names.begin() + steps * namesPerStep);  // removed names can count again later
    SettingsStore::SetText(kPendingNamesKey + record->ID, engine::Join(names, "|"));
    Report(*record, steps, std::move(onComplete));
}

void GoogleAchievementManager::ResetPoints(AchievementName achievement) {
    const auto* record = RecordOf(achievement);
    if (!record || (!GetPendingPoints(record->ID) && GetPendingStrings(record->ID).empty())) return;
    for (const std::string& key : {kPendingKey, kPendingNamesKey}) SettingsStore::Delete(key + record->ID);
    SettingsStore::Flush();
}

}  // namespace Orvale
