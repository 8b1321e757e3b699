#pragma once

#include "debug/harness/balance_harness.h"

namespace Orvale {

// The harness that the game talks to. There is one only while cheats are on, since every battle then takes the bot's
// profile from it.
class TestLevelDesignUGUI final : public BalanceHarness {
    DESCRIBED(BalanceHarness)
public:
    static const engine::Ref<TestLevelDesignUGUI>& instance();
    static void ShowButtonAuto();  // once there is a map

    static bool IsRunning() { return instance() && instance()->currentstate == kRunning; }
    static bool UseInstantAim() { return IsRunning() && instance()->GetCurrentPreset().InstantAim; }
    static float GetLimitRange();  // of the bot's targets; endless without a limit
    static void OnBattleStart(int difficulty);
    static void OnBattleBooked(bool isMainMission, int cash);

private:
    void OnCreate() override;
    bool IsOlder() const override { return false; }
};

// Its first form, which scales no damage and which no battle tells of its end.
class TestLevelDesign final : public BalanceHarness {
    DESCRIBED(BalanceHarness)
    bool IsOlder() const override { return true; }
};

}  // namespace Orvale
