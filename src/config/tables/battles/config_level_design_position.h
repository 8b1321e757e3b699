#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Where the zombies of one ConfigMissionRecord with the same ID enter, and how they go on. Points are
// "x;y;z"; where a zombie stops, the fourth number is the angle at which it then stands.
struct ConfigLevelDesignPositionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Mission = 0;
    std::string SpawnPoint;
    std::string JumpPoint;
    std::string TopWallPoint1;
    std::string TopWallPoint2;
    std::string WayPoint;
    std::uint16_t AppearType = 0;
    std::uint16_t WayPointActionType = 0;
    std::uint16_t WayPointPathType = 0;
    std::string FlyingPath;  // points separated by "|": the zombies fly along them
    std::string ExtentData;  // "key:value" entries separated by ";"
};

// Spawn points of missions that bring their own. Each mission's file is added when it is first played, and
// the ids start again in each.
class ConfigLevelDesignPosition : public VAzaveziru::GConfigDataTable<ConfigLevelDesignPositionRecord> {
public:
    ConfigLevelDesignPositionRecord* GetConfigById(int id) const;  // of the mission that was loaded first
    std::vector<ConfigLevelDesignPositionRecord*> GetAllConfigsByMissionID(int missionID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
