#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"

// In the squad raid, the boss's servants share a fixed amount of health, which depends on the players' guns.
// These tables divide it among the servants.
namespace Orvale {

struct ContributeOnWaveRecord {
    DESCRIBED_RECORD()
    int battleid = 0;
    std::uint16_t wave = 0;
    int hprate = 0;  // the weight: a wave with twice the hprate gets twice the health
};

// First, the health is divided among the waves of a battle.
class ConfigContributeOnWave : public VAzaveziru::GConfigDataTable<ContributeOnWaveRecord> {
public:
    ContributeOnWaveRecord* GetConfigById(int battleid, int wave) const {
        return FindFirst([&](const auto& row) { return row.battleid == battleid && row.wave == wave; });
    }
};

struct ContributeOnZombieRecord {
    DESCRIBED_RECORD()
    int zombietype = 0;      // a ZombieModel
    std::string zombiename;  // only a note for readers of the file
    int hatid = 0;           // 0: no hat
    int shieldid = 0;        // 0: no shield
    int hprate = 0;          // the weight of each such enemy in his wave
};

// Then the health of a wave is divided among its enemies.
class ConfigContributeOnZombie : public VAzaveziru::GConfigDataTable<ContributeOnZombieRecord> {
public:
    ContributeOnZombieRecord* GetConfigById(int zombietype, int hatid, int shieldid) const {
        return FindFirst([&](const auto& row) {
            return row.zombietype == zombietype && row.hatid == hatid && row.shieldid == shieldid;
        });
    }
};

}  // namespace Orvale
