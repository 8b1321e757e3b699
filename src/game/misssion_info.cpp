#include "game/misssion_info.h"

#include "config/tables/battles/config_battle.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(MisssionInfo, battleInfoID, iconID, idPosition)

MisssionInfo::MisssionInfo(int battleInfoID) : battleInfoID(battleInfoID) { RecheckID(); }

void MisssionInfo::RecheckID() {
    if (const BattleConfig* battle = DSystem::instance()->GetConfigByID(battleInfoID))
        idPosition = battle->idPosition;
}

}  // namespace Orvale
