#pragma once

#include <map>
#include <string>
#include <vector>

namespace Orvale {

enum class ZombieModel : int;

// What the balance harness has measured in one battle.
struct TestLevelDesignLogData {
    using Counts = std::map<ZombieModel, int>;  // the number of enemies of each kind
    enum Status { kNoResult, kWon, kLost };

    bool IsWin() const { return status == kWon; }
    std::string Line() const;   // "mission 11 loop 2 win"
    std::string ToLog() const;  // several lines with all values

    int mission = 0, loop = 0;  // `loop` counts from 1 how often this mission has been played
    Status status = kNoResult;
    // `totalzombie` counts all enemies of the battle. `cashlost` is for cash spent on bullets, and always 0.
    int totalzombie = 0, killzombie = 0, cashearn = 0, cashlost = 0;
    std::vector<Counts> logzombiebytime;  // the living enemies, every five seconds
    // When the player lost: all living enemies, and those who attacked him. Empty after a win.
    Counts logzombiewhendead, logzombienearwhendead;
};

// Makes the texts of the two files that the harness exports.
struct HarnessExport {
    std::string Table() const;
    // `levelCaption` says what `level` means: "level" or "power ratio".
    std::string Report(std::string_view levelCaption) const;

    // The settings that the panel shows at the time of the export. The run may have had others.
    std::string gun, level, skin, glove, drone, profile;
    std::vector<TestLevelDesignLogData> records;
};

}  // namespace Orvale
