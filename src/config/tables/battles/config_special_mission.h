#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct SpecialMissionRecord {
    DESCRIBED_RECORD()
    std::string id;  // the `type` of the battles
    int nameid = 0;
    int desid = 0;
    std::string color;
    std::string icon;
};

// Battles with a rule of their own, as players see them.
class ConfigSpecialMission : public VAzaveziru::GConfigDataTable<SpecialMissionRecord> {
public:
    SpecialMissionRecord* GetConfigById(std::string_view id) const;
};

}  // namespace Orvale
