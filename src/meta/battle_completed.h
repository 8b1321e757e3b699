#pragma once

#include <vector>

namespace Orvale {

// The missions that the player has won, as ranges: 1 to 12 and 15 are {1, 12, 15, 15}.
struct BattleCompleted {
    std::vector<int> ListVal;

    int Max() const { return ListVal.empty() ? 0 : ListVal.back(); }
};

}  // namespace Orvale
