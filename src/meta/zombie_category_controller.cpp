#include "meta/zombie_category_controller.h"

#include "config/tables/enemies/config_zombie_category.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ZombieCategoryController)

bool ZombieCategoryController::IsUnlock(const ConfigZombieCategoryRecord& enemy) const {
    if (ClaimedRewards.contains({enemy.ZombieModel, enemy.Level})) return true;
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    return (enemy.InEvent ? user.EST_battleCompleted : user.battleCompleted).Contains(enemy.BattleUnlock);
}

}  // namespace Orvale
