#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// What analytics remembers between events.
class TrackingManager : public Singleton<TrackingManager> {
public:
    std::string suggestGoldPackFromShopGunName;  // the gun for which the shop last suggested gold
    int suggestGoldPackCounter = 0;
};

// How the player fights in this battle.
struct BattleTracking {
    static inline engine::PerRun<engine::OrderedMap<int, int>> IronSightUsage;  // by gun

    static void CountAimDownSights(int gun) { ++(*IronSightUsage)[gun]; }
    static void ResetParams() { IronSightUsage->clear(); }
};

}  // namespace Orvale
