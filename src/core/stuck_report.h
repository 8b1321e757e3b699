#pragma once

#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

// An enemy that got stuck.
struct ZombieStuckInfo {
    DESCRIBED_RECORD()
    int ID = 0;             // the enemy's id in the mission
    int Index = 0;          // its place in the list of enemies of the mission, from 1; 0 if the list lacks it
    std::string Name;       // the kind of enemy
    engine::Vec3 Position;  // where it got stuck
    std::string StuckInfo;  // the speed of its animation: "Animator: 1"
};

struct BattleStuckInfo {
    DESCRIBED_RECORD()
    int MissionID = 0;
    std::vector<ZombieStuckInfo> Zombies;
};

// Tells developers where enemies got stuck. The settings store keeps it as JSON under `KEY`.
struct StuckReport {
    DESCRIBED_RECORD()
    static constexpr auto KEY = "===StuckReport===";
    std::vector<BattleStuckInfo> Battles;
};

}  // namespace Orvale
