#pragma once

#include <map>
#include <vector>

#include "core/manual_singleton_mono.h"
#include "debug/bot/auto_play_profile.h"
#include "engine/math/numbers.h"
#include "terms/zombie_model.h"

namespace Orvale {

// The balance harness, as far as the director and the bot ask it. No scene has one yet.
class TestLevelDesignUGUI : public ManualSingletonMono<TestLevelDesignUGUI> {
    DESCRIBED(engine::Component)
public:
    static bool IsActive() { return instance() && instance()->currentstate == 1; }
    static bool UseInstantAim() { return IsActive() && instance()->preset.InstantAim; }
    static float GetLimitRange();  // of the bot's targets; endless without a limit

    void SetProfileByDiff(int difficulty);
    void FinishOne() { zombiesByTime.clear(); }
    void LogZombieByTime(std::map<ZombieModel, int> living) { zombiesByTime.push_back(std::move(living)); }

    int currentstate = 0;

private:
    AutoPlayPreset preset;
    std::vector<AutoPlayProfile> profiles;  // by difficulty
    std::vector<std::map<ZombieModel, int>> zombiesByTime;
};

}  // namespace Orvale
