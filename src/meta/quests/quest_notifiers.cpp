#include "meta/quests/quest_notifiers.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "game/game_hub.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/pass_system.h"
#include "meta/quests/daily_quest_manager.h"
#include "ui/screens/map/flows/quest_pass_flow.h"

namespace Orvale {

bool QuestNotifier::IsHaveNoti() {
    const DailyQuestManager& quests = *GameHub::instance()->dailyQuestManager;
    return quests.CountFinishedQuestButNotClaimed() > 0 || quests.CanClaimBigReward();
}

bool QuestPassNotifier::IsHaveNoti() {
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    if (EventShortTimeController::IsInSpecialSpace() || pass.list_ClaimedReward.empty() ||
        QuestPassFlow::FirstShow.Get())
        return false;
    return HasClaimableTier(pass, *ConfigManager::instance()->configQuestPass());
}

}  // namespace Orvale
