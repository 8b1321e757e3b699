#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The older raid, in which several players fight one boss. No such battle is offered, so none lists any
// health.
struct RaidBossController {
    static constexpr double kUnlistedHP = 100;
    static double GetGrenadeRaidBossDmg() { return 0; }
    static double GetHPBossRaidBossMode() { return kUnlistedHP; }
    static double GetZombieRaidBossHP(int /*zombieId*/, int /*wave*/) { return kUnlistedHP; }

    static void SetupPlayers() {}  // nobody joins the player
    static void Surrender() { *isPlaying = false; }
    static void StartCountTime() { *isPlaying = true, *playTime = 0; }
    static inline engine::PerRun<bool> isPlaying, isDisconnectedDueToLock;
    static inline engine::PerRun<float> playTime;
};

}  // namespace Orvale
