#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_quest_notifier.h"

#include <algorithm>

#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"

namespace Orvale {

bool ELOWheelOfFortuneQuestNotifier::IsHaveNoti() {
    return data && config && std::ranges::any_of(config->records, [&](const ConfigELOQuestRecord* quest) {
               const auto claims = data->QuestMilestone.find(quest->questType);
               if (claims == data->QuestMilestone.end() || claims->second > quest->limit) return false;
               const int progress = data->QuestProgress.contains(quest->questType)
                                        ? data->QuestProgress.at(quest->questType)
                                        : 0;
               return progress >= ELOWheelOfFortuneController::ObjectiveOf(*quest, claims->second);
           });
}

}  // namespace Orvale
