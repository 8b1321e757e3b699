#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Nothing reads this table any more: speeds come from ConfigZombie and from the waves of a mission.
struct ZombieSpeedRecord {
    DESCRIBED_RECORD()
    int zombieId = 0;
    float Speed = 0;
};

class ConfigZombieSpeed : public VAzaveziru::GConfigDataTable<ZombieSpeedRecord> {
public:
    float GetConfigById(int zombieid) const;  // the speed; 1 for an enemy without a row
};

}  // namespace Orvale
