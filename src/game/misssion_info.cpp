#include "game/misssion_info.h"

#include "config/config_manager.h"
#include "config/tables/config_battle.h"

namespace Orvale {

DESCRIBE(MisssionInfo, battleInfoID, iconID, idPosition)

MisssionInfo::MisssionInfo(int battleInfoID) : battleInfoID(battleInfoID) {
    const BattleConfig* battle =
        ConfigManager::instance()->configBattle()->GetConfigByID(battleInfoID, MissionType::None);
    if (battle) idPosition = battle->idPosition;
}

}  // namespace Orvale
