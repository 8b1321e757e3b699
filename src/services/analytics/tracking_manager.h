#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// Values for the event of TrackEventPressBuyGoldWhenShopGun. At the moment nothing sets the gun's name, so
// the event is never sent.
class TrackingManager : public Singleton<TrackingManager> {
public:
    std::string suggestGoldPackFromShopGunName;  // the gun for which the shop last suggested gold
    int suggestGoldPackCounter = 0;              // how often the player has lacked the gold for a gun
};

// Counts for analytics how the player fights in this battle.
struct BattleTracking {
    // How often the player has aimed through the sights of each gun, by the guns' ids.
    static inline engine::PerRun<engine::OrderedMap<int, int>> IronSightUsage;

    static void CountAimDownSights(int gun) { ++(*IronSightUsage)[gun]; }
    static void ResetParams() { IronSightUsage->clear(); }
};

}  // namespace Orvale
