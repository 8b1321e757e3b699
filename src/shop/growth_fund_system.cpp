#include "shop/growth_fund_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_growth_fund.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

GrowthFundSystem::GrowthFundSystem() = default;
GrowthFundSystem::~GrowthFundSystem() = default;

bool GrowthFundSystem::UnlockedGrowthFund() const {
    return GameHub::instance()->userData->BattleCompletedVal().Max() >= missionUnlock;
}

bool GrowthFundSystem::HasClaimAllReward() const {
    const int completed = GameHub::instance()->userData->BattleCompletedVal().Max();
    const ConfigGrowthFund* milestones = ConfigManager::instance()->configGrowthFunds();
    return std::ranges::all_of(milestones->records, [&](const ConfigGrowthFundRecord* milestone) {
        return milestone->mission > completed || claimedIds.contains(milestone->id);
    });
}

bool GrowthFundNotifier::IsHaveNoti() {
    const GrowthFundSystem& fund = *GrowthFundSystem::instance();
    isGrowthFundUnlocked = *isGrowthFundUnlocked || fund.UnlockedGrowthFund();
    return *isGrowthFundUnlocked && fund.purchased_growthfund && !fund.HasClaimAllReward();
}

}  // namespace Orvale
