#include "config/tables/battles/config_level_design_position.h"

namespace Orvale {

DESCRIBE(ConfigLevelDesignPositionRecord, ID, Mission, SpawnPoint, JumpPoint, TopWallPoint1, TopWallPoint2,
         WayPoint, AppearType, WayPointActionType, WayPointPathType, FlyingPath, ExtentData)
CONFIG_TABLE(ConfigLevelDesignPosition)

void ConfigLevelDesignPosition::OnDataLoaded() { RebuildIndexField("ID"); }

ConfigLevelDesignPositionRecord* ConfigLevelDesignPosition::GetConfigById(int id) const {
    return FindRecordByIndex("ID", id);
}

std::vector<ConfigLevelDesignPositionRecord*> ConfigLevelDesignPosition::GetAllConfigsByMissionID(
    int missionID) const {
    return FindAll([&](const auto& row) { return row.Mission == missionID; });
}

}  // namespace Orvale
