#pragma once

#include <cstddef>
#include <vector>

namespace Orvale {

// The missions that the player has won, as ranges: 1 to 12 and 15 are {1, 12, 15, 15}.
struct BattleCompleted {
    std::vector<int> ListVal;

    bool Contains(int mission) const {
        for (std::size_t i = 0; i + 1 < ListVal.size(); i += 2)
            if (ListVal[i] <= mission && mission <= ListVal[i + 1]) return true;
        return false;
    }
    int Max() const { return ListVal.empty() ? 0 : ListVal.back(); }
};

}  // namespace Orvale
