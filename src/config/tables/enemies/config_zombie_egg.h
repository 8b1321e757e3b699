#pragma once

#include <cstdint>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// Enemies of one kind that hatch from an egg.
struct ZombieEggRecord {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;
    std::uint32_t eggId = 0;
    int zombieId = 0;
    std::int16_t amount = 0;
    float speed = 0;
};

class ConfigZombieEgg : public VAzaveziru::GConfigDataTable<ZombieEggRecord> {
public:
    std::vector<ZombieEggRecord*> Get(std::uint32_t eggId) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

// How strong eggs are.
struct ZombieEggLevelRecord {
    DESCRIBED_RECORD()
    std::uint16_t level = 0;  // from 1
    float hp = 0;
    std::int16_t damage = 0;
    float armor = 0;
    float energyShield = 0;
};

class ConfigZombieEggLevel : public VAzaveziru::GConfigDataTable<ZombieEggLevelRecord> {
public:
    ZombieEggLevelRecord* Get(int wave) const;  // waves count from 0
};

}  // namespace Orvale
