#include "meta/quests/quest_notifiers.h"

#include "game/game_hub.h"
#include "liveops/passes/pass_notifiers.h"
#include "meta/quests/daily_quest_manager.h"
#include "ui/screens/map/flows/quest_pass_flow.h"

namespace Orvale {

bool QuestNotifier::IsHaveNoti() {
    const DailyQuestManager& quests = *GameHub::instance()->dailyQuestManager;
    return quests.CountFinishedQuestButNotClaimed() > 0 || quests.CanClaimBigReward();
}

// The Outbreak (the short-time event) has no quest pass. FirstShow is true until the guide has introduced the
// pass.
bool QuestPassNotifier::IsHaveNoti() {
    return !EventShortTimeController::IsInSpecialSpace() && !QuestPassFlow::FirstShow.Get() &&
           HasClaimableTier(EventID::BATTLEPASS_DAILY);
}

}  // namespace Orvale
