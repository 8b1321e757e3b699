#include "meta/quests/quest_notifiers.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "game/d_system.h"
#include "liveops/passes/pass_system.h"
#include "meta/quests/daily_quest_manager.h"
#include "ui/screens/map/flows/quest_flows.h"

namespace Orvale {

bool QuestNotifier::IsHaveNoti() {
    const DailyQuestManager& quests = *DSystem::instance()->dailyQuestManager;
    return quests.CountFinishedQuestButNotClaimed() > 0 || quests.CanClaimBigReward();
}

bool QuestPassNotifier::IsHaveNoti() {
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    if (EventShortTimeController::IsInSpecialSpace() || pass.list_ClaimedReward.empty() ||
        QuestPassFlow::FirstShow.Get())
        return false;
    return ConfigManager::instance()->configQuestPass()->FindFirst([&](const ConfigRaidPassRecord& tier) {
        if (tier.level < 1 || tier.level > pass.passTier || tier.level > std::ssize(pass.list_ClaimedReward))
            return false;
        const auto [isFreeClaimed, isPremiumClaimed] = pass.list_ClaimedReward[tier.level - 1];
        return (!tier.Reward1.empty() && !isFreeClaimed) ||
               (!tier.Reward2.empty() && pass.HasPass && !isPremiumClaimed);
    });
}

}  // namespace Orvale
