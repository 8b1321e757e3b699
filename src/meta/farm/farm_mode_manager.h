#pragma once

#include "core/singleton.h"
#include <string>
#include <vector>

namespace Orvale {

struct BattleConfig;

// The battles against a vehicle, for cash. There are none yet.
class FarmModeManager : public Singleton<FarmModeManager> {
public:
    static constexpr float FARMMODE_REWARD_MULTIPLY = 1;
    static constexpr float FARMMODE_ZOMBIEHP_SCALE = 0.5f;
    static constexpr float FARMMODE_GAMECOUNTDOWN = 60;  // seconds

    BattleConfig* GetCurBattleConfig() const { return nullptr; }
    std::vector<std::string> BundlesToDownload() const { return {}; }  // of its scenes and enemies
    void DoneMission(bool) {}

    bool startCountDown = false;
    float farmMode_TimeCountDown = 0;
    double highestDamage = 0;
};

}  // namespace Orvale
