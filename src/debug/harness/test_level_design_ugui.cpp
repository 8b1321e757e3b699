#include "debug/harness/test_level_design_ugui.h"

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "engine/core/per_run.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(TestLevelDesignUGUI)
DESCRIBE(TestLevelDesign)

namespace {
engine::PerRun<engine::Ref<TestLevelDesignUGUI>> theHarness;
}

const engine::Ref<TestLevelDesignUGUI>& TestLevelDesignUGUI::instance() { return *theHarness; }

void TestLevelDesignUGUI::OnCreate() {
    *theHarness = this;
    BalanceHarness::OnCreate();
    // When the map opens for the first time, ShowButtonAuto shows the button a little later.
    bntShow->SetActive(!DSystem::instance()->isFirstTimeWorldMap && IsAllowed());
}

void TestLevelDesignUGUI::ShowButtonAuto() {
    if (instance()) instance()->bntShow->SetActive(IsAllowed() && !instance()->IsOpen());
}

float TestLevelDesignUGUI::GetLimitRange() {
    const int metres = IsRunning() ? instance()->GetCurrentPreset().LimitRange : 0;
    return metres > 0 ? static_cast<float>(metres) : engine::kInfinity;
}

void TestLevelDesignUGUI::OnBattleStart(int difficulty) {
    // During a run, only "Match Difficulty" changes the profile from battle to battle.
    if (instance() && (!IsRunning() || instance()->matchedProfileByDiff))
        instance()->SetProfileByDiff(difficulty - 1);
}

void TestLevelDesignUGUI::OnBattleBooked(bool isMainMission, int cash) {
    if (!IsRunning()) return;
    TestLevelDesignUGUI& harness = *instance();
    harness.LogCashEarn(std::max(cash, 0));
    if (!isMainMission) return;
    const DSystem& game = *DSystem::instance();
    if (!game.isWin) {
        harness.LogZombieWhenDead(game.zombilePool->GetZombieOnScreen());
        harness.LogZombieNearWhenDead(game.zombilePool->GetZombieAttackPlayer());
    }
    harness.LogResult(game.isWin);
    harness.LogTotalZombie(Gameplay::instance()->totalZombie);
    harness.LogZombieKill(BattleStatistics::Kills());
}

}  // namespace Orvale
