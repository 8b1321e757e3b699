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

// Whether the player can claim the reward. `kind` is the table's word for the reward, such as "Cash". An
// empty text means that this tier has no reward on this track.
bool CanBeClaimed(EventID pass, int tier, int track, const std::string& kind) {
    return !kind.empty() && PassReward::At(pass, tier, track).GetStatus() == PassReward::Status::Available;
}

}  // namespace

bool HasClaimableTier(EventID pass) {
    return std::ranges::any_of(PassSystem::TiersOf(pass).records, [&](const ConfigRaidPassRecord* tier) {
        return CanBeClaimed(pass, tier->level, PassReward::kFree, tier->Reward1) ||
               CanBeClaimed(pass, tier->level, PassReward::kPaid, tier->Reward2);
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
    const int lastWon = TowerInfoView::CurTower() - 1;  // CurTower is the floor that the player plays next
    const int last = std::min(range.second, lastWon);
    return std::ranges::any_of(floors->records, [&](const ConfigTowerPassRecord* floor) {
        return floor->ID >= range.first && floor->ID <= last &&
               (CanBeClaimed(kTower, floor->ID, PassReward::kFree, floor->Reward1) ||
                CanBeClaimed(kTower, floor->ID, PassReward::kPaid, floor->Reward2) ||
                CanBeClaimed(kTower, floor->ID, PassReward::kThirdStar, floor->Reward3));
    });
}

}  // namespace Orvale
