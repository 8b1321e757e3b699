#include "config/tables/battles/config_player_moving.h"

namespace Orvale {

DESCRIBE(PlayerMovingRecord, missionId, Wave, Group, time, PlayerPos, Speed, rotateSpeed, isMoveForward)
CONFIG_TABLE(ConfigPlayerMoving)

std::vector<PlayerMovingRecord*> ConfigPlayerMoving::GetConfigsById(int missionid) const {
    return FindAll([&](const auto& row) { return row.missionId == missionid; });
}

}  // namespace Orvale
