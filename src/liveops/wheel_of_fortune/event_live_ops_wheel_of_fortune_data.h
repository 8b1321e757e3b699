#pragma once

#include <map>

namespace Orvale {

// How far the player is in the wheel of fortune event. It never runs yet, so nothing is stored.
struct EventLiveOpsWheelOfFortuneData {
    std::map<int, int> QuestProgress, QuestMilestone;  // by the quest's type; the second counts its claims
};

}  // namespace Orvale
