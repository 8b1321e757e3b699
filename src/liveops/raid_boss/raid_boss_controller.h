#pragma once

namespace Orvale {

// The older raid, in which several players fight one boss. No such battle is offered, so none lists any
// health.
struct RaidBossController {
    static constexpr double kUnlistedHP = 100;
    static double GetGrenadeRaidBossDmg() { return 0; }
    static double GetHPBossRaidBossMode() { return kUnlistedHP; }
    static double GetZombieRaidBossHP(int /*zombieId*/, int /*wave*/) { return kUnlistedHP; }
};

}  // namespace Orvale
