#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// How much of the raid boss's health a wave stands for.
struct ContributeOnWaveRecord {
    DESCRIBED_RECORD()
    int battleid = 0;
    std::uint16_t wave = 0;
    int hprate = 0;
};

class ConfigContributeOnWave : public VAzaveziru::GConfigDataTable<ContributeOnWaveRecord> {
public:
    ContributeOnWaveRecord* GetConfigById(int battleid, int wave) const {
        return FindFirst([&](const auto& row) { return row.battleid == battleid && row.wave == wave; });
    }
};

// And how much an enemy, by its kind and what it wears.
struct ContributeOnZombieRecord {
    DESCRIBED_RECORD()
    int zombietype = 0;  // a ZombieModel
    std::string zombiename;
    int hatid = 0;
    int shieldid = 0;
    int hprate = 0;
};

class ConfigContributeOnZombie : public VAzaveziru::GConfigDataTable<ContributeOnZombieRecord> {
public:
    ContributeOnZombieRecord* GetConfigById(int zombieid, int hatid, int shieldid) const {
        return FindFirst([&](const auto& row) {
            return row.zombietype == zombieid && row.hatid == hatid && row.shieldid == shieldid;
        });
    }
};

}  // namespace Orvale
