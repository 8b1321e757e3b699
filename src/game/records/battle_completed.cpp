#include "game/records/battle_completed.h"

#include <algorithm>
#include <iterator>

namespace Orvale {

bool BattleCompleted::Add(int mission) {
    if (Contains(mission)) return false;
    // No range contains the mission, so the next larger number is the start of a range.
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
    std::vector<int> notWon;
    const auto addGapAfter = [&](int endOfRange) {
        for (int mission = endOfRange + 1; std::ssize(notWon) < num && !Contains(mission); ++mission)
            notWon.push_back(mission);
    };
    if (ListVal.empty()) addGapAfter(0);
    for (std::size_t i = 1; i < ListVal.size(); i += 2) addGapAfter(ListVal[i]);
    return notWon;
}

}  // namespace Orvale
