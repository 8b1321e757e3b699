#include "config/tables/battles/config_loop_mission.h"

#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(ConfigLoopMissionRecord, ID, CheckpointMission, IncreaseRate, LoopStart, LoopEnd, Easy, Normal, Hard,
         Hell, RIP, CashEasy, CashNormal, CashHard, CashHell, CashRIP, PowerRequirement)
CONFIG_TABLE(ConfigLoopMission)

void ConfigLoopMissionRecord::ParseData() {
    if (LoopEnd < LoopStart) throw engine::Error("LoopEnd lies before LoopStart");
}

void ConfigLoopMission::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

ConfigLoopMissionRecord* ConfigLoopMission::GetConfigById(int id) const {
    return FindRecordByIndex("ID", id);
}

}  // namespace Orvale
