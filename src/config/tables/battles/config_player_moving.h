#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct PlayerMovingRecord {
    DESCRIBED_RECORD()
    std::uint16_t missionId = 0;
    std::uint16_t Wave = 0;
    std::uint16_t Group = 0;  // the rows of a group are walked one after the other
    float time = 0;           // before the group starts
    std::uint16_t PlayerPos = 0;
    float Speed = 0;
    float rotateSpeed = 0;
    bool isMoveForward = false;  // false: he walks backwards
};

// Where the player walks between waves.
class ConfigPlayerMoving : public VAzaveziru::GConfigDataTable<PlayerMovingRecord> {
public:
    std::vector<PlayerMovingRecord*> GetConfigsById(int missionid) const;
};

}  // namespace Orvale
