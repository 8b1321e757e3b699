#pragma once

#include <map>
#include <string>
#include <vector>

namespace Orvale {

enum class ZombieModel : int;

// What the harness has seen of one battle.
struct TestLevelDesignLogData {
    using Counts = std::map<ZombieModel, int>;
    enum Status { kNoResult, kWon, kLost };

    bool IsWin() const { return status == kWon; }
    std::string Line() const;  // "mission 11 loop 2 win"
    std::string ToLog() const;

    int mission = 0, loop = 0;
    Status status = kNoResult;
    int totalzombie = 0, killzombie = 0, cashearn = 0, cashlost = 0;
    std::vector<Counts> logzombiebytime;  // on the screen, every five seconds
    Counts logzombiewhendead, logzombienearwhendead;
};

// The texts of the harness's two files.
struct HarnessExport {
    std::string Table() const;
    std::string Report(std::string_view levelCaption) const;

    std::string gun, level, skin, glove, drone, profile;  // as the panel shows them now
    std::vector<TestLevelDesignLogData> records;
};

}  // namespace Orvale
