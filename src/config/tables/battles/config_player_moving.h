#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A walk of the player to another stand point when a wave begins. The walks of a group follow each other
// without a pause.
struct PlayerMovingRecord {
    DESCRIBED_RECORD()
    std::uint16_t missionId = 0;
    std::uint16_t Wave = 0;       // from 1
    std::uint16_t Group = 0;      // rows with the same Wave and Group are the walks of one group
    float time = 0;               // seconds from the wave's beginning to the group's first walk
    std::uint16_t PlayerPos = 0;  // the goal, ConfigPlayerPositionRecord::PosIndex
    float Speed = 0;              // metres a second
    // Near the goal, the player turns to his new view: in a second by this share of the angle that is left.
    float rotateSpeed = 0;
    bool isMoveForward = false;  // false: the player walks backwards
};

class ConfigPlayerMoving : public VAzaveziru::GConfigDataTable<PlayerMovingRecord> {
public:
    std::vector<PlayerMovingRecord*> GetConfigsById(int missionid) const;
};

}  // namespace Orvale
