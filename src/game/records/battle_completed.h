#pragma once

#include <utility>
#include <vector>

namespace Orvale {

// The missions that the player has won, as ranges: 1 to 12 and 15 are {1, 12, 15, 15}.
struct BattleCompleted {
    std::vector<int> ListVal;

    void Init(std::vector<int> bounds) { ListVal = std::move(bounds); }
    bool Add(int mission);  // false when it was there
    bool Contains(int mission) const;
    int Max() const { return ListVal.empty() ? 0 : ListVal.back(); }
    void Clear() { ListVal.clear(); }

    // The first open missions after each range, rising; at most `num`.
    std::vector<int> GetBattlesUnCompleted(int num) const;
};

}  // namespace Orvale
