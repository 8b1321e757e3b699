#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigMissionARBiasHealthRecord {
    DESCRIBED_RECORD()
    std::uint16_t ID = 0;
    int Mission = 0;
    std::uint8_t FromWave = 0;
    std::uint8_t ToWave = 0;
    double BiasHealth = 0;
};
using ConfigMissionEndlessBiasHealthRecord = ConfigMissionARBiasHealthRecord;

// How much more health zombies have in the waves of AR missions. No file comes with it.
class ConfigMissionARBiasHealth : public VAzaveziru::GConfigDataTable<ConfigMissionARBiasHealthRecord> {
public:
    double GetBiasHealhByMissionId(int missionid) const;  // 1 for an unknown one

private:
    void OnDataLoaded() override;
};

// The same for endless missions.
class ConfigMissionEndlessBiasHealth : public ConfigMissionARBiasHealth {
public:
    double GetBiasHealhByFromWave(int waveId) const;
};

}  // namespace Orvale
