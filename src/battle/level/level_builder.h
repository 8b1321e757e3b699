#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/level/area_manager.h"
#include "battle/level/raven_spline_manager.h"

namespace Orvale {

class ZombiePlacement;
struct ConfigLevelDesignPositionRecord;

// Makes the spawn points, routes, holes and links of a mission that brings its own, from its two tables.
class LevelBuilder {
public:
    using Place = engine::Ref<engine::SceneObject>;

    LevelBuilder(engine::SceneObject& director, int mapPosition)
        : director(director), mapPosition(mapPosition) {}
    void Build(int levelMission, int mission);

    std::vector<Place> spawnPoints, wayPoints;

private:
    using Row = ConfigLevelDesignPositionRecord;
    using Extras = std::map<std::string, std::string>;

    void ChangeShader(const std::string& entry);
    void MakeJumperPoints(const std::vector<std::string>& entries);
    void MakeLinks(const std::vector<std::string>& entries);
    void MakeGroundHole(const std::string& entry);

    void MakeRavenPath(const Row& row, const std::string& movePath);
    void MakeSpawnPoint(const Row& row, const Extras& extras);
    void BreakCeiling(ZombiePlacement& placement, const std::string& ceiling);
    void MakeJump(const Row& row, ZombiePlacement& placement);
    void MakeFlyingPath(const Row& row, const Extras& extras);

    engine::SceneObject& director;
    int mapPosition;
    Place spawnHolder, targetHolder;
    int flyingPaths = 0;
    std::vector<engine::Ref<RavenAppearPath>> ravenPaths;
    std::map<std::string, engine::Ref<engine::Spline>> ravenRounds;
    std::vector<std::string> areaKeys;
    std::vector<engine::Ref<AttackArea>> areas;
};

}  // namespace Orvale
