#include "config/tables/battles/config_challenge_mission.h"

namespace Orvale {

// No slot holds this table, so it needs no CONFIG_TABLE.
DESCRIBE(ConfigChallengeMissionRecord, ID, challengetype, count, zombie, victimenameid, failedcondition,
         failedconditionparam)

void ConfigChallengeMission::OnDataLoaded() { RebuildIndexField("ID"); }

ConfigChallengeMissionRecord* ConfigChallengeMission::GetConfigByID(int ID) const {
    return FindRecordByIndex("ID", ID);
}

}  // namespace Orvale
