#pragma once

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace Orvale {

enum class ZombieModel : int;

// What the player has done in this battle. The code of guns and enemies adds to the counters, such as in
// `++*BattleStatistics::shotCount`. The result and the pause screen show them. `ControlResult` derives from
// this struct, so that its code can use the counters without a prefix.
struct BattleStatistics {
    static inline engine::PerRun<engine::OrderedMap<ZombieModel, int>> zombieKilled;
    static inline engine::PerRun<int> headshotCount;
    // A bullet can hit several enemies, so hitBulletCount may exceed shotBulletCount.
    static inline engine::PerRun<int> hitBulletCount;
    static inline engine::PerRun<int> shotBulletCount;  // a shot can fire several bullets
    static inline engine::PerRun<int> shotCount;
    static inline engine::PerRun<float> timeDealDamage;  // the sum of all gaps between shots below 2 seconds
    // The headshots of rockets: the cash that they have earned, their number, and how many came in a row.
    static inline engine::PerRun<int> headShots, headShotCount, headShotContinuously;
    static inline engine::PerRun<int> gunPiece, changeGunCount;  // nothing counts gunPiece yet
    // Sets all counters above to 0, but none below. Also forgets which shooting targets are destroyed.
    static void ResetScore();

    static inline engine::PerRun<int> comboKillMul{1};                       // nothing uses it yet
    static inline engine::PerRun<engine::OrderedMap<int, int>> dicBulShtCo;  // bullets fired, by the gun's id
    static inline engine::PerRun<int> completedMissionCurSession;            // since the program started

    // Adds the kills and bullets to the achievements when a battle ends, also if the player gives up.
    static void CountAchievements();

    static int Kills();
    static int HeadshotRate();  // percent of the bullets that hit
    static int Accuracy();      // percent of the bullets that were fired
    static int SurvivalSeconds();
};

}  // namespace Orvale
