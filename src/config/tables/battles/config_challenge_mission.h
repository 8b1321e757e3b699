#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigChallengeMissionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::uint8_t challengetype = 0;
    int count = 0;
    std::uint16_t zombie = 0;
    int victimenameid = 0;
    int failedcondition = 0;
    int failedconditionparam = 0;
};

// The goals of challenges. No file comes with it.
class ConfigChallengeMission : public VAzaveziru::GConfigDataTable<ConfigChallengeMissionRecord> {
public:
    ConfigChallengeMissionRecord* GetConfigByID(int ID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
