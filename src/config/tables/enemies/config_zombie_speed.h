#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ZombieSpeedRecord {
    DESCRIBED_RECORD()
    int zombieId = 0;
    float Speed = 0;
};

class ConfigZombieSpeed : public VAzaveziru::GConfigDataTable<ZombieSpeedRecord> {
public:
    float GetConfigById(int zombieid) const;  // 1 for those that it does not name
};

}  // namespace Orvale
