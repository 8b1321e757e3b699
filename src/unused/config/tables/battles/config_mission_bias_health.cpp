/*
 * Finds a health bias by mission or by starting wave, and answers 1 when no row fits.
 */
#include "unused/config/tables/battles/config_mission_bias_health.h"

#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(ConfigMissionARBiasHealthRecord, ID, (Mission, "0"), (FromWave, "0"), (ToWave, "0"),
         (BiasHealth, "0"))

void ConfigMissionARBiasHealth::OnDataLoaded() { RebuildIndexField("ID"); }

// Compares Mission alone: of several rows for one mission the first counts, whatever its waves.
double ConfigMissionARBiasHealth::GetBiasHealhByMissionId(int missionid) const {
    if (const auto* row = FindFirst([&](const auto& row) { return row.Mission == missionid; }))
        return row->BiasHealth;
    CDebug::LogR(engine::Format("Error: can not find bias health for endless mission {{{0}}}", missionid));
    return 1;
}

// Needs the exact starting wave. With a row for waves 10 to 20, 10 finds it and 11 gives 1,
// without a log entry.
double ConfigMissionEndlessBiasHealth::GetBiasHealhByFromWave(int waveId) const {
    const auto* row = FindFirst([&](const auto& row) { return row.FromWave == waveId; });
    return row ? row->BiasHealth : 1;
}

}  // namespace Orvale
