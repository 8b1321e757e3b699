#pragma once

#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

struct ZombieStuckInfo {
    DESCRIBED_RECORD()
    int ID = 0;     // in the mission
    int Index = 0;  // of its spawn record, from 1
    std::string Name;
    engine::Vec3 Position;
    std::string StuckInfo;  // "Animator: 1"
};

struct BattleStuckInfo {
    DESCRIBED_RECORD()
    int MissionID = 0;
    std::vector<ZombieStuckInfo> Zombies;
};

// Where enemies got stuck, for developers. Kept as JSON in the settings store.
struct StuckReport {
    DESCRIBED_RECORD()
    static constexpr auto KEY = "===StuckReport===";
    std::vector<BattleStuckInfo> Battles;
};

}  // namespace Orvale
