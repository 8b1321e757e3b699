#pragma once

#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

// An enemy that got stuck.
struct ZombieStuckInfo {
    DESCRIBED_RECORD()
    int ID = 0;  // the enemy's id in the mission
    // The enemy's place in the mission's list of enemies, from 1. 0 means that the list lacks this enemy.
    int Index = 0;
    std::string Name;       // the kind of enemy
    engine::Vec3 Position;  // where the enemy got stuck
    std::string StuckInfo;  // the speed of the enemy's animation: "Animator: 1"
};

struct BattleStuckInfo {
    DESCRIBED_RECORD()
    int MissionID = 0;
    std::vector<ZombieStuckInfo> Zombies;
};

// Tells developers where enemies got stuck. The settings store keeps this report as JSON under `KEY`.
struct StuckReport {
    DESCRIBED_RECORD()
    static constexpr auto KEY = "===StuckReport===";
    std::vector<BattleStuckInfo> Battles;
};

}  // namespace Orvale
