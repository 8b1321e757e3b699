#include "meta/encyclopedia/zombie_category_controller.h"

#include "config/tables/enemies/config_zombie_category.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "game/user_data.h"

namespace Orvale {

struct ClaimedEntry {
    DESCRIBED_RECORD()
    int Item1 = 0, Item2 = 0;  // kind and level
};

DESCRIBE(ClaimedEntry, Item1, Item2)
DESCRIBE(ZombieCategoryController)

namespace {
constexpr StoredJson<std::vector<ClaimedEntry>> kClaimedEntries{
    {{"zombie_category_claimed_rewards", Space::Normal}}};
}

void ZombieCategoryController::OnCreate() {
    Instance = this;
    for (const auto& [kind, level] : kClaimedEntries.Get())
        ClaimedRewards.emplace(static_cast<ZombieModel>(kind), level);
}

void ZombieCategoryController::SaveData() const {
    std::vector<ClaimedEntry> claimed;
    for (const auto& [kind, level] : ClaimedRewards) claimed.push_back({static_cast<int>(kind), level});
    kClaimedEntries.Set(claimed);
}

void ZombieCategoryController::SetClaimedRewards(Entries claimed) {
    ClaimedRewards = std::move(claimed);
    SaveData();
}

bool ZombieCategoryController::IsClaimed(const ConfigZombieCategoryRecord& enemy) const {
    return ClaimedRewards.contains({enemy.ZombieModel, enemy.Level});
}

bool ZombieCategoryController::IsUnlock(const ConfigZombieCategoryRecord& enemy) const {
    if (IsClaimed(enemy)) return true;
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    return (enemy.InEvent ? user.EST_battleCompleted : user.battleCompleted).Contains(enemy.BattleUnlock);
}

bool ZombieCategoryController::Claim(const ConfigZombieCategoryRecord& enemy) {
    return Trade{.allowed = [&] { return CanClaim(enemy); }}.Make([&] {
        ClaimedRewards.emplace(enemy.ZombieModel, enemy.Level);
        DSystem::instance()->AddPayMoney(enemy.rewardGold, TradeFeature::ZombieCategory);
    });
}

}  // namespace Orvale
