/*
 * Declares the tables of side missions and of gun scales, whose rows are plain columns without
 * derived fields. Both are indexed by id in OnDataLoaded, which has to run before a side mission
 * is looked up by id.
 */
#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigSideMissionRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int battleInfoId = 0;
};

// Side missions. No file comes with them.
class ConfigSideMission : public VAzaveziru::GConfigDataTable<ConfigSideMissionRecord> {
public:
    ConfigSideMissionRecord* GetRecordByBattleInfoId(int battleInfoId) const;
    ConfigSideMissionRecord* GetConfigById(int id) const;

private:
    void OnDataLoaded() override;
};

struct ConfigSideMissionGunScaleRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int idItem = 0;
    int index = 0;
    std::string name;
    int rewardScale = 0;
    double biasHP = 0;
};

class ConfigSideMissionGunScale : public VAzaveziru::GConfigDataTable<ConfigSideMissionGunScaleRecord> {
public:
    // Null on every call, even with rows loaded, so a caller must manage without a scale.
    ConfigSideMissionGunScaleRecord* GetRecordById() const { return nullptr; }  // guns have no scale yet

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
