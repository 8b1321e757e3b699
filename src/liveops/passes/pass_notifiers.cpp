#include "liveops/passes/pass_notifiers.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/tower_pass_controller.h"
#include "liveops/passes/tower_pass_flow.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "loading/download_manager.h"
#include "meta/tower/tower_info_view.h"

namespace Orvale {

namespace {

bool AreRaidBundlesCached() {
    return std::ranges::all_of(
        RaidBossManager_QZ2::instance()->GetListBundleNames(),
        [](const std::string& name) { return DownloadManager::Instance()->IsBundleCachedShort(name); });
}

bool HasLoopReward(const UserRaidPassData& pass, const ConfigRaidPass& tiers) {
    const ConfigRaidPassRecord* last = tiers.GetConfigHighestTier();
    if (!last || pass.passTier < last->level) return false;
    const auto* loop = ConfigManager::instance()->configdPassLoopReward()->GetConfigById(1);
    return loop && pass.currentEXP >= loop->exp && pass.lastRewardClaimedCount < loop->rewardLimit;
}

bool HasUnclaimedReward(const ConfigTowerPassRecord& floor) {
    const TowerPassController& pass = *TowerPassController::instance();
    if (floor.ID < 1 || floor.ID > pass.Phase2.second) return false;
    const bool isFirstPhase = floor.ID <= pass.Phase1.second;
    const bool hasTwoStars = isFirstPhase ? pass.Unlock2Stars : pass.Unlock2StarsPhase2,
               hasThreeStars = isFirstPhase ? pass.Unlock3Stars : pass.Unlock3StarsPhase2;
    const auto claimed = floor.ID <= std::ssize(pass.ClaimedRewards) ? pass.ClaimedRewards[floor.ID - 1]
                                                                     : TowerPassController::Claimed{};
    return (!floor.Reward1.empty() && !claimed[0]) ||
           (!floor.Reward2.empty() && hasTwoStars && !claimed[1]) ||
           (!floor.Reward3.empty() && hasThreeStars && !claimed[2]);
}

}  // namespace

bool HasClaimableTier(const UserPassData& pass, const ConfigRaidPass& tiers) {
    return std::ranges::any_of(tiers.records, [&](const ConfigRaidPassRecord* tier) {
        if (tier->level < 1 || tier->level > pass.passTier ||
            tier->level > std::ssize(pass.list_ClaimedReward))
            return false;
        const auto [isFreeClaimed, isPremiumClaimed] = pass.list_ClaimedReward[tier->level - 1];
        return (!tier->Reward1.empty() && !isFreeClaimed) ||
               (!tier->Reward2.empty() && pass.HasPass && !isPremiumClaimed);
    });
}

bool RaidPassNotifier::IsHaveNoti() {
    if (RaidPassFlow::FirstShow.Get()) return false;
    isBundleCached = *isBundleCached || AreRaidBundlesCached();
    if (!*isBundleCached || PassSystem::instance()->EventEnded(EventID::BATTLEPASS_RAIDBOSS)) return false;
    const UserRaidPassData& pass = PassSystem::instance()->RaidPassData();
    const ConfigRaidPass& tiers = *ConfigManager::instance()->configRaidPass();
    return (pass.done_CheckDataEvent && HasClaimableTier(pass, tiers)) || HasLoopReward(pass, tiers);
}

bool TowerPassNotifier::IsHaveNoti() {
    if (TowerPassFlow::FirstShow.Get()) return false;
    const ConfigTowerPass* floors = ConfigManager::instance()->ConfigTowerPass();
    const int last = std::min(range.second, TowerInfoView::CurTower() - 1);
    return std::ranges::any_of(floors->records, [&](const ConfigTowerPassRecord* floor) {
        return floor->ID >= range.first && floor->ID <= last && HasUnclaimedReward(*floor);
    });
}

}  // namespace Orvale
