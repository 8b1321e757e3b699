#include "meta/zombie_category_controller.h"

#include "config/tables/enemies/config_zombie_category.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ZombieCategoryController)

void ZombieCategoryController::SaveData() const {
    engine::Value::List claimed;
    for (const auto& [model, level] : ClaimedRewards)
        claimed.push_back(engine::Value::Members{{"Item1", static_cast<int>(model)}, {"Item2", level}});
    engine::SettingsStore::SetText("zombie_category_claimed_rewards", engine::Value(claimed).ToJson());
}

bool ZombieCategoryController::IsUnlock(const ConfigZombieCategoryRecord& enemy) const {
    if (ClaimedRewards.contains({enemy.ZombieModel, enemy.Level})) return true;
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    return (enemy.InEvent ? user.EST_battleCompleted : user.battleCompleted).Contains(enemy.BattleUnlock);
}

}  // namespace Orvale
