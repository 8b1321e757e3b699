#pragma once

#include <cstdint>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// Enemies that hatch from an egg. An egg with several kinds of enemies has a row for each of them.
struct ZombieEggRecord {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;     // the number of the row
    std::uint32_t eggId = 0;  // the kind of egg
    int zombieId = 0;         // a row of ConfigZombie
    std::int16_t amount = 0;  // how many of them hatch
    float speed = 0;          // metres a second
};

class ConfigZombieEgg : public VAzaveziru::GConfigDataTable<ZombieEggRecord> {
public:
    std::vector<ZombieEggRecord*> Get(std::uint32_t eggId) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

// The strength of an egg in each wave. Nothing loads this table yet.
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
    // `wave` counts from 0, but the column `level` counts from 1.
    ZombieEggLevelRecord* Get(int wave) const;
};

}  // namespace Orvale
