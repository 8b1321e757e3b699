#include "game/records/battle_completed.h"

#include <algorithm>
#include <iterator>

namespace Orvale {

bool BattleCompleted::Add(int mission) {
    if (Contains(mission)) return false;
    const auto next = std::ranges::upper_bound(ListVal, mission);
    const bool joinsBefore = next != ListVal.begin() && next[-1] == mission - 1;
    const bool joinsAfter = next != ListVal.end() && *next - 1 == mission;
    if (joinsBefore && joinsAfter)
        ListVal.erase(next - 1, next + 1);
    else if (joinsBefore)
        next[-1] = mission;
    else if (joinsAfter)
        *next = mission;
    else
        ListVal.insert(next, {mission, mission});
    return true;
}

bool BattleCompleted::Contains(int mission) const {
    for (std::size_t i = 0; i + 1 < ListVal.size(); i += 2)
        if (ListVal[i] <= mission && mission <= ListVal[i + 1]) return true;
    return false;
}

std::vector<int> BattleCompleted::GetBattlesUnCompleted(int num) const {
    std::vector<int> open;
    const auto listAfter = [&](int end) {
        for (int mission = end + 1; std::ssize(open) < num && !Contains(mission); ++mission)
            open.push_back(mission);
    };
    if (ListVal.empty()) listAfter(0);
    for (std::size_t i = 1; i < ListVal.size(); i += 2) listAfter(ListVal[i]);
    return open;
}

}  // namespace Orvale
