#include "liveops/passes/pass_notifiers.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/tower_pass_flow.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/tower/tower_info_view.h"
#include "ui/screens/mission/battle_needs.h"

namespace Orvale {

namespace {

bool IsWaiting(EventID pass, int tier, int track, const std::string& kind) {
    return !kind.empty() && PassReward::At(pass, tier, track).GetStatus() == PassReward::Status::Available;
}

}  // namespace

bool HasClaimableTier(EventID pass) {
    return std::ranges::any_of(PassSystem::TiersOf(pass).records, [&](const ConfigRaidPassRecord* tier) {
        return IsWaiting(pass, tier->level, PassReward::kFree, tier->Reward1) ||
               IsWaiting(pass, tier->level, PassReward::kPaid, tier->Reward2);
    });
}

bool RaidPassNotifier::IsHaveNoti() {
    constexpr EventID kRaid = EventID::BATTLEPASS_RAIDBOSS;
    if (RaidPassFlow::FirstShow.Get()) return false;
    isBundleCached =
        *isBundleCached || MissingBundles::AreCached(RaidBossManager_QZ2::instance()->GetListBundleNames());
    if (!*isBundleCached || PassSystem::instance()->EventEnded(kRaid)) return false;
    return HasClaimableTier(kRaid) || PassSystem::instance()->CanClaimLoopReward(kRaid);
}

bool TowerPassNotifier::IsHaveNoti() {
    constexpr EventID kTower = EventID::BATTLEPASS_EXTREME;
    if (TowerPassFlow::FirstShow.Get()) return false;
    const ConfigTowerPass* floors = ConfigManager::instance()->ConfigTowerPass();
    const int last = std::min(range.second, TowerInfoView::CurTower() - 1);
    return std::ranges::any_of(floors->records, [&](const ConfigTowerPassRecord* floor) {
        return floor->ID >= range.first && floor->ID <= last &&
               (IsWaiting(kTower, floor->ID, PassReward::kFree, floor->Reward1) ||
                IsWaiting(kTower, floor->ID, PassReward::kPaid, floor->Reward2) ||
                IsWaiting(kTower, floor->ID, PassReward::kThirdStar, floor->Reward3));
    });
}

}  // namespace Orvale
