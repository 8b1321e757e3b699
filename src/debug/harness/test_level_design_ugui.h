#pragma once

#include "debug/harness/balance_harness.h"

namespace Orvale {

// The balance harness that battles report to. It exists only while cheats are on. As long as it exists, each
// battle chooses the bot's profile by its difficulty, even without a run.
class TestLevelDesignUGUI final : public BalanceHarness {
    DESCRIBED(BalanceHarness)
public:
    static const engine::Ref<TestLevelDesignUGUI>& instance();
    static void ShowButtonAuto();  // called when the map is there. Shows the button that opens the panel

    static bool IsRunning() { return instance() && instance()->currentstate == kRunning; }
    static bool UseInstantAim() { return IsRunning() && instance()->GetCurrentPreset().InstantAim; }
    static float GetLimitRange();               // metres up to which the bot shoots; infinite without a limit
    static void OnBattleStart(int difficulty);  // `difficulty` counts from 1
    static void OnBattleBooked(bool isMainMission, int cash);  // called when the player gets his rewards

private:
    void OnCreate() override;
    bool IsOlder() const override { return false; }
};

// The older panel. It doesn't scale the player's damage. As battles don't report to it, a run never goes on
// after its first battle.
class TestLevelDesign final : public BalanceHarness {
    DESCRIBED(BalanceHarness)
    bool IsOlder() const override { return true; }
};

}  // namespace Orvale
