#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Where zombies enter a battle, and how they move on from there. The row is for the zombies of the
// ConfigMissionRecord with the same mission and ID. Points are texts such as "x;y;z". SpawnPoint and
// JumpPoint have a fourth number: the angle in degrees to which the zombie looks there.
struct ConfigLevelDesignPositionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Mission = 0;
    std::string SpawnPoint;
    // The zombies first go to JumpPoint, and jump from there to WayPoint. If a wall is in between,
    // TopWallPoint1 and TopWallPoint2 are on top of the wall. Without a JumpPoint, the zombies go straight to
    // the player.
    std::string JumpPoint;
    std::string TopWallPoint1;
    std::string TopWallPoint2;
    std::string WayPoint;
    std::uint16_t AppearType = 0;          // an AppearanceType
    std::uint16_t WayPointActionType = 0;  // ZombieWayPoint::ActionType of the JumpPoint
    std::uint16_t WayPointPathType = 0;    // the kind of the jump, a WayPointPath::MyType
    std::string FlyingPath;  // the route of a zombie that flies, as points separated by "|"; else empty
    std::string ExtentData;  // further settings, as "key:value" entries separated by ";": see LevelBuilder
};

// The spawn points of those missions that have their own files. ConfigManager adds a mission's file to this
// table when the mission is first played. Each file counts its ids from 1, so an id alone doesn't identify a
// row.
class ConfigLevelDesignPosition : public VAzaveziru::GConfigDataTable<ConfigLevelDesignPositionRecord> {
public:
    // If several missions have a row with this id, the result is the row of the mission that was loaded
    // first.
    ConfigLevelDesignPositionRecord* GetConfigById(int id) const;
    std::vector<ConfigLevelDesignPositionRecord*> GetAllConfigsByMissionID(int missionID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
