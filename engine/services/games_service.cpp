#include "engine/services/games_service.h"

#include <algorithm>

#include "engine/core/timer.h"
#include "engine/data/user_files.h"
#include "engine/host/script_target.h"
#include "engine/services/service_panel.h"

namespace engine {

DESCRIBE(AchievementState, id, isUnlocked, steps)
DESCRIBE(GamesService, account, name, fails)
// Scripts can use the members in the service's DESCRIBE list.
static const ScriptTarget gamesServiceInScripts([] { return &GamesService::Current(); });

namespace {

constexpr auto kAchievementsFile = "achievements.json";

std::vector<AchievementState> StoredAchievements() {
    std::vector<AchievementState> all;
    if (const auto text = UserFiles::Read(kAchievementsFile))
        detail::Read(all, Value::ParseJson(*text), /*finder=*/nullptr);
    return all;
}

}  // namespace

// This class never asks the player anything, so a silent sign-in is no different.
void GamesService::SignIn(bool, OnEnd onEnd) {
    isSignedIn = !account.empty() && !fails;
    Timer::AfterReal(0, [onEnd = std::move(onEnd), succeeded = isSignedIn] { onEnd(succeeded); });
}

void GamesService::Unlock(const std::string& achievement, OnEnd onEnd) {
    Report(achievement, /*unlocks=*/true, /*steps=*/0, onEnd);
}
void GamesService::AddSteps(const std::string& achievement, int steps, OnEnd onEnd) {
    Report(achievement, /*unlocks=*/false, steps, onEnd);
}

void GamesService::Report(const std::string& achievement, bool unlocks, int steps, const OnEnd& onEnd) {
    const bool hasWorked = isSignedIn && !fails;
    if (hasWorked) {
        std::vector<AchievementState> states = StoredAchievements();
        auto state = std::ranges::find(states, achievement, &AchievementState::id);
        if (state == states.end()) state = states.insert(state, AchievementState{achievement});
        state->isUnlocked |= unlocks;
        state->steps += steps;
        UserFiles::Write(kAchievementsFile, detail::Write(states).ToJson());
    }
    Timer::AfterReal(0, [onEnd, hasWorked] { onEnd(hasWorked); });
}

void GamesService::LoadAchievements(std::function<void(const std::vector<AchievementState>&)> onEnd) {
    const auto states = isSignedIn && !fails ? StoredAchievements() : std::vector<AchievementState>();
    Timer::AfterReal(0, [onEnd = std::move(onEnd), states] { onEnd(states); });
}

void GamesService::ShowAchievements() {
    std::vector<std::string> lines;
    for (const AchievementState& state : StoredAchievements())
        lines.push_back(state.id + (state.isUnlocked ? ": unlocked" : ": " + std::to_string(state.steps)));
    ServiceList::Open("Achievements", lines);
}

}  // namespace engine
