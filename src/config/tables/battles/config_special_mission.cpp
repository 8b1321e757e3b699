#include "config/tables/battles/config_special_mission.h"

namespace Orvale {

DESCRIBE(SpecialMissionRecord, id, nameid, desid, color, icon)
CONFIG_TABLE(ConfigSpecialMission)

SpecialMissionRecord* ConfigSpecialMission::GetConfigById(std::string_view id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

}  // namespace Orvale
