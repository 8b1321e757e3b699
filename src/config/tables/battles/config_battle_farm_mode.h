#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigBattleFarmModeRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int battleInfoId = 0;
    std::uint16_t bossId = 0;
    std::uint8_t idPosition = 0;
    int bossPosition = 0;
    std::uint16_t playerPositionId = 0;
    int gamemoney = 0;  // in place of its battle's
};

// The battles of the farm mode.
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

// The missions of an older farm mode. No file comes with it.
class ConfigMissionFarmMode : public VAzaveziru::GConfigDataTable<ConfigMissionFarmModeRecord> {
public:
    ConfigMissionFarmModeRecord* GetConfigById(int id) const;
    ConfigMissionFarmModeRecord* GetConfigByBattleInfoId(int battleInfoId) const;
};

}  // namespace Orvale
