#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A level of the farm mode, which players know as the hijack: 30 seconds against an armoured car. Its battle
// is a copy of a mission, with some other values.
struct ConfigBattleFarmModeRecord {
    DESCRIBED_RECORD()
    int id = 0;                          // the level, from 1
    int battleInfoId = 0;                // the mission that is copied
    std::uint16_t bossId = 0;            // the armoured car, as BattleConfig::bossID
    std::uint8_t idPosition = 0;         // the place on the map, PositionConfig::idPosition
    int bossPosition = 0;                // the boss's spawn point
    std::uint16_t playerPositionId = 0;  // the player's stand point, ConfigPlayerPositionRecord::PosIndex
    int gamemoney = 0;                   // the reward in cash
};

class ConfigBattleFarmMode : public VAzaveziru::GConfigDataTable<ConfigBattleFarmModeRecord> {
public:
    ConfigBattleFarmModeRecord* GetRecordById(int id) const;
    ConfigBattleFarmModeRecord* GetRecordByBattleId(int battleInfoId) const;

private:
    void OnDataLoaded() override;
};

struct ConfigMissionFarmModeRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int battleInfoId = 0;
    int bossPosition = 0;
    std::uint16_t playerPositionId = 0;
};

// The missions of an older farm mode. This table has no file and is not used.
class ConfigMissionFarmMode : public VAzaveziru::GConfigDataTable<ConfigMissionFarmModeRecord> {
public:
    ConfigMissionFarmModeRecord* GetConfigById(int id) const;
    ConfigMissionFarmModeRecord* GetConfigByBattleInfoId(int battleInfoId) const;
};

}  // namespace Orvale
