#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// The goal of a challenge battle. ChallengeChecker can read such a row, but no battle is a challenge yet, and
// this table has no file.
struct ConfigChallengeMissionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::uint8_t challengetype = 0;  // a ChallengeType
    int count = 0;                   // how many enemies to kill, or how many seconds to survive
    std::uint16_t zombie = 0;        // the kind of enemy to kill, a ZombieModel
    int victimenameid = 0;           // not used
    int failedcondition = 0;         // how the player can fail, a ChallengeFailedCondtion
    int failedconditionparam = 0;    // for ZombieEscape: the battle is lost after so many escapes
};

class ConfigChallengeMission : public VAzaveziru::GConfigDataTable<ConfigChallengeMissionRecord> {
public:
    ConfigChallengeMissionRecord* GetConfigByID(int ID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
