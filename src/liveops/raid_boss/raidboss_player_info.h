#pragma once

#include <map>
#include "engine/core/per_run.h"

namespace Orvale {

class ZombieEquipment;
enum class ZombieModel : int;

// What one player has done in the older raid. Nothing scores it yet.
struct RaidbossPlayerInfo {
    static RaidbossPlayerInfo& Of(int playerId) {
        static engine::PerRun<std::map<int, RaidbossPlayerInfo>> raidbossPlayerInfos;
        return (*raidbossPlayerInfos)[playerId];
    }
    void CalcDam(double /*damage*/, bool /*onBoss*/) {}
    void CalKill(ZombieModel, const ZombieEquipment*) {}

    int grenade = 0;
    float RespawnTime = 10;
};

}  // namespace Orvale
