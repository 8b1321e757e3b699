/*
 * Loads and searches the tables for wave strength and zombie groups. Each is indexed by the column
 * its lookup uses, so the name given to RebuildIndexField and the one in the lookup must stay the
 * same.
 */
#include "unused/config/tables/gear/config_competency.h"

namespace Orvale {

DESCRIBE(WaveBattle, level, wave, competency)
DESCRIBE(RateCompetency, modeId, modeName, X, Y, Z, T)
DESCRIBE(RateGroupZombie, modeId, modeName, weakZombie, normalZombie, strongZombie)

void ConfigWaveBattle::OnDataLoaded() { RebuildIndexField("level"); }
void ConfigRateCompetency::OnDataLoaded() { RebuildIndexField("modeId"); }
void ConfigRateGroupZombie::OnDataLoaded() { RebuildIndexField("modeId"); }

// A level has a row for each of its waves, so this returns a list, while the mode lookups below
// return a single row.
ConfigWaveBattle::List ConfigWaveBattle::GetWaveBattle(int level) const {
    return FindRecordsByIndex("level", level);
}

RateCompetency* ConfigRateCompetency::GetRateCompetency(int modeId) const {
    return FindRecordByIndex("modeId", modeId);
}

RateGroupZombie* ConfigRateGroupZombie::GetRateGroupZombie(int modeId) const {
    return FindRecordByIndex("modeId", modeId);
}

}  // namespace Orvale
