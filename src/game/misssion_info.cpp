#include "game/misssion_info.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"

namespace Orvale {

DESCRIBE(MisssionInfo, battleInfoID, iconID, idPosition)

MisssionInfo::MisssionInfo(int battleInfoID) : battleInfoID(battleInfoID) {
    ConfigBattle* battles = ConfigManager::instance()->configBattle();
    const BattleConfig* battle = battles ? battles->GetConfigByID(battleInfoID, MissionType::None) : nullptr;
    if (battle) idPosition = battle->idPosition;
}

}  // namespace Orvale
