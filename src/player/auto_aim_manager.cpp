#include "player/auto_aim_manager.h"

#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

UpgradeWeaponRecord* AutoAimManager::gunConfigCur() const { return player.gun->gunConfig; }

void AutoAimManager::UpdateTestLength(const UpgradeWeaponRecord* record) {
    const GUNID gun{record ? record->idItem : 0};
    const bool isLimited =
        DSystem::instance()->IsPlayLongRangeMap() && gun != GUNID::SoundBreaker && gun != GUNID::FlameThrower;
    lenghtTest = isLimited ? 55 : 250;
}

}  // namespace Orvale
