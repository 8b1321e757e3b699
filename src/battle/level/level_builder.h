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
// using those of the map. LevelBuilder makes them. ConfigLevelInfo has one row for a mission, which lists
// its holes, links and the like. ConfigLevelDesignPosition has a row for each spawn point or flying route.
class LevelBuilder {
public:
    using Place = engine::Ref<engine::SceneObject>;  // an object that marks a place

    LevelBuilder(engine::SceneObject& director, int mapPosition)
        : director(director), mapPosition(mapPosition) {}
    // `levelMission` selects the row of ConfigLevelInfo, `mission` the rows of ConfigLevelDesignPosition.
    // They only differ if `levelMission` is 0. Then `mission` was chosen at random, and there is no such row.
    void Build(int levelMission, int mission);

    std::vector<Place> spawnPoints, wayPoints;  // what Build has made

private:
    using Row = ConfigLevelDesignPositionRecord;
    using Extras = std::map<std::string, std::string>;  // the entries of the row's ExtentData, by key

    // Each of these makes what one key of ConfigLevelInfo lists.
    void ChangeShader(const std::string& entry);
    void MakeJumperPoints(const std::vector<std::string>& entries);
    void MakeLinks(const std::vector<std::string>& entries);
    void MakeGroundHole(const std::string& entry);

    // Each of these makes what a row of ConfigLevelDesignPosition describes, or a part of it.
    void MakeRavenPath(const Row& row, const std::string& movePath);
    void MakeSpawnPoint(const Row& row, const Extras& extras);
    void BreakCeiling(ZombiePlacement& placement, const std::string& ceiling);  // makes a hole if it must
    void MakeJump(const Row& row, ZombiePlacement& placement);
    void MakeFlyingPath(const Row& row, const Extras& extras);

    engine::SceneObject& director;    // the object of Gameplay, below which the points are made
    int mapPosition;                  // PositionConfig::idPosition, which decides the kind of ceiling holes
    Place spawnHolder, targetHolder;  // the parents of `spawnPoints` and `wayPoints`
    int flyingPaths = 0;              // the number of flying paths made so far
    std::vector<engine::Ref<RavenAppearPath>> ravenPaths;
    std::map<std::string, engine::Ref<engine::Spline>> ravenRounds;  // by their keys in the table
    std::vector<std::string> areaKeys;                               // the keys of areas that exist already
    std::vector<engine::Ref<AttackArea>> areas;
};

}  // namespace Orvale
