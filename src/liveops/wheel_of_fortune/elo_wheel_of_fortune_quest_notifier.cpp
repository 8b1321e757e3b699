#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_quest_notifier.h"

#include <algorithm>

#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"

namespace Orvale {

// This follows the same rules as ELOWheelOfFortuneController::ClaimQuest: `limit` only counts the
// repetitions. A quest without an entry in QuestMilestone has not begun, and can't be claimed.
bool ELOWheelOfFortuneQuestNotifier::IsHaveNoti() {
    if (!data || !config) return false;
    return std::ranges::any_of(config->records, [&](const ConfigELOQuestRecord* quest) {
        const auto claims = data->QuestMilestone.find(quest->questType);
        const bool canBeClaimed = claims != data->QuestMilestone.end() && claims->second <= quest->limit;
        if (!canBeClaimed) return false;
        const auto found = data->QuestProgress.find(quest->questType);
        const int progress = found == data->QuestProgress.end() ? 0 : found->second;
        return progress >= ELOWheelOfFortuneController::ObjectiveOf(*quest, claims->second);
    });
}

}  // namespace Orvale
