#pragma once

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace Orvale {

enum class ZombieModel : int;

// What the player has done in this battle. Guns and enemies count, `++*BattleStatistics::shotCount`; the
// result and the pause screen show it. `ControlResult` derives from this, so that its code needs no prefix.
struct BattleStatistics {
    static inline engine::PerRun<engine::OrderedMap<ZombieModel, int>> zombieKilled;
    static inline engine::PerRun<int> headshotCount, hitBulletCount, shotBulletCount, shotCount;
    static inline engine::PerRun<float> timeDealDamage;  // the short gaps between shots, summed
    static inline engine::PerRun<int> headShots, headShotCount, headShotContinuously;  // of rockets
    static inline engine::PerRun<int> gunPiece, changeGunCount;
    static void ResetScore();  // all of the above

    static inline engine::PerRun<int> comboKillMul{1};
    static inline engine::PerRun<engine::OrderedMap<int, int>> dicBulShtCo;  // bullets fired, by gun
    static inline engine::PerRun<int> completedMissionCurSession;

    static void CountAchievements();  // at the end, however it came

    static int Kills();
    static int HeadshotRate();  // per cent
    static int Accuracy();
    static int SurvivalSeconds();
};

}  // namespace Orvale
