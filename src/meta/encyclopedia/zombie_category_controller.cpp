#include "meta/encyclopedia/zombie_category_controller.h"

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/encyclopedia/zombie_category_flow.h"
#include "meta/encyclopedia/zombie_portrait.h"

namespace Orvale {

struct ClaimedEntry {
    DESCRIBED_RECORD()
    int Item1 = 0, Item2 = 0;  // kind and level
};

DESCRIBE(ClaimedEntry, Item1, Item2)
DESCRIBE(ZombieCategoryController)

namespace {
// Space::Normal: the Outbreak event, which has its own copy of most saved values, uses this list as well.
constexpr StoredJson<std::vector<ClaimedEntry>> kClaimedEntries{
    {{"zombie_category_claimed_rewards", Space::Normal}}};
}  // namespace

void ZombieCategoryController::OnCreate() {
    Instance = this;
    for (const auto& [kind, level] : kClaimedEntries.Get())
        ClaimedRewards.emplace(static_cast<ZombieModel>(kind), level);
    const bool knowsBestiary = !ZombieCategoryFlow::FirstShow.Get();
    if (knowsBestiary) StartRoutine(FetchPictures());
}

// Downloads what the pictures need, so that the bestiary is complete when the player opens it.
engine::Routine<> ZombieCategoryController::FetchPictures() {
    co_await engine::Until([] { return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP; });
    if (!DSystem::instance()->isNetworkAvailable()) co_return;
    ConfigManager& tables = *ConfigManager::instance();
    for (const auto* entry : *tables.configZombieCategory())
        if (const auto* zombie =
                tables.configZombie()->GetConfigByZombieModel(entry->ZombieModel, entry->Level))
            ZombiePortrait::Fetch(*zombie);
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
    // The Outbreak ("EST" in the code) is an event with missions of its own.
    const auto& wonMissions = enemy.InEvent ? user.EST_battleCompleted : user.battleCompleted;
    return wonMissions.Contains(enemy.BattleUnlock);
}

bool ZombieCategoryController::Claim(const ConfigZombieCategoryRecord& enemy) {
    // A Trade saves both changes in one step, or makes none and returns false.
    return Trade{.allowed = [&] { return CanClaim(enemy); }}.Make([&] {
        ClaimedRewards.emplace(enemy.ZombieModel, enemy.Level);
        DSystem::instance()->AddPayMoney(enemy.rewardGold, TradeFeature::ZombieCategory);
    });
}

}  // namespace Orvale
