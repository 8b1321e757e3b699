#include "tests/support/spending.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/guide.h"

namespace Orvale::test {

void SpendOnTheMap(RealGame& game) {
    ClaimDailyGift(game);
    DSystem& system = *DSystem::instance();
    int& level = system.userData->GunLevel();
    while (const auto* next = ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(level + 1)) {
        if (system.gameMoney() < next->price) break;
        system.SetGameMoney(system.gameMoney() - next->price);
        ++level;
    }
}

}  // namespace Orvale::test
