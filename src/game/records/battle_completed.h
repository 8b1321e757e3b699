#pragma once

#include <utility>
#include <vector>

namespace Orvale {

// The missions that the player has won.
struct BattleCompleted {
    std::vector<int> ListVal;  // the first and last mission of each range: 1 to 12 and 15 are {1, 12, 15, 15}

    void Init(std::vector<int> bounds) { ListVal = std::move(bounds); }
    bool Add(int mission);  // false if the mission had been won before
    bool Contains(int mission) const;
    int Max() const { return ListVal.empty() ? 0 : ListVal.back(); }  // the highest won mission, or 0
    void Clear() { ListVal.clear(); }

    // The first `num` missions that the player has not won yet, without those before his first won mission.
    std::vector<int> GetBattlesUnCompleted(int num) const;
};

}  // namespace Orvale
