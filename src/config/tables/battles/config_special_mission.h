#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// How screens show an additional rule that some battles have, for example that each shot costs health.
struct SpecialMissionRecord {
    DESCRIBED_RECORD()
    std::string id;     // the rule's name in SpecialMissionType, and BattleConfig::type of its battles
    int nameid = 0;     // the number of the text with the rule's name
    int desid = 0;      // the number of the text that explains the rule
    std::string color;  // "#RRGGBB"
    std::string icon;   // a sprite
};

class ConfigSpecialMission : public VAzaveziru::GConfigDataTable<SpecialMissionRecord> {
public:
    SpecialMissionRecord* GetConfigById(std::string_view id) const;
};

}  // namespace Orvale
