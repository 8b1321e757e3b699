#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/level/area_manager.h"
#include "battle/level/raven_spline_manager.h"

namespace Orvale {

class ZombiePlacement;
struct ConfigLevelDesignPositionRecord;

// Some missions of the campaign bring their own spawn points, routes, holes and navigation links, instead of
// using those of the map. LevelBuilder makes them. ConfigLevelInfo lists what a mission has once, and
// ConfigLevelDesignPosition has a row for each spawn point or flying route.
class LevelBuilder {
public:
    using Place = engine::Ref<engine::SceneObject>;

    LevelBuilder(engine::SceneObject& director, int mapPosition)
        : director(director), mapPosition(mapPosition) {}
    // `levelMission` is the row of ConfigLevelInfo, `mission` selects the rows of ConfigLevelDesignPosition.
    void Build(int levelMission, int mission);

    std::vector<Place> spawnPoints, wayPoints;  // what Build has made

private:
    using Row = ConfigLevelDesignPositionRecord;
    using Extras = std::map<std::string, std::string>;  // the entries of the row's ExtentData, by key

    void ChangeShader(const std::string& entry);
    void MakeJumperPoints(const std::vector<std::string>& entries);
    void MakeLinks(const std::vector<std::string>& entries);
    void MakeGroundHole(const std::string& entry);

    void MakeRavenPath(const Row& row, const std::string& movePath);
    void MakeSpawnPoint(const Row& row, const Extras& extras);
    void BreakCeiling(ZombiePlacement& placement, const std::string& ceiling);
    void MakeJump(const Row& row, ZombiePlacement& placement);
    void MakeFlyingPath(const Row& row, const Extras& extras);

    engine::SceneObject& director;  // the object of Gameplay, below which the points are made
    int mapPosition;                // an idPosition of ConfigPosition
    Place spawnHolder, targetHolder;
    int flyingPaths = 0;
    std::vector<engine::Ref<RavenAppearPath>> ravenPaths;
    std::map<std::string, engine::Ref<engine::Spline>> ravenRounds;  // the key is that in the table
    std::vector<std::string> areaKeys;                               // the keys of areas that exist already
    std::vector<engine::Ref<AttackArea>> areas;
};

}  // namespace Orvale
