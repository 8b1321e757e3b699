#include "battle/level/level_builder.h"

#include <algorithm>

#include "battle/level/hole_generated_manager.h"
#include "battle/level/jumper_manager.h"
#include "battle/level/nav_mesh_link_manager.h"
#include "battle/level/route_managers.h"
#include "battle/level/way_point_path.h"
#include "battle/level/zombie_placement.h"
#include "battle/level/zombie_way_point.h"
#include "battle/props/ground_hole.h"
#include "battle/props/object_fall_down.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_level_design_position.h"
#include "config/tables/battles/config_level_info.h"
#include "core/is_one_of.h"
#include "core/util/parsing.h"
#include "engine/core/random.h"
#include "engine/render/solids.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "game/helpers/effect_paths.h"

namespace Orvale {

using engine::Format, engine::SceneObject, engine::Vec3;

namespace {

// "Climber" in Navigation.json: only climbing enemies use the links of a mission.
constexpr int kLinkAgentType = 5;
// The number of nodes at the end of the path on which a raven flies in. These nodes lie on its round, the
// closed path on which it stays.
constexpr int kRavenEndNodes = 3;
// The enemy falls from the ceiling to the ground. The debris falls this many metres less.
constexpr float kCeilingAboveDebris = 4.6f;

std::vector<std::string> PartsOf(std::string_view text, std::string_view separator) {
    return engine::Split(text, separator, engine::EmptyParts::Drop);
}

// The numbers in a text. Numbers that the text leaves out at its end are 0.
struct LevelNumbers {
    LevelNumbers(std::string_view text, std::string_view separator) {
        for (const std::string& part : PartsOf(text, separator)) numbers.push_back(DUtil::FloatParse(part));
    }
    float operator[](std::size_t i) const { return i < numbers.size() ? numbers[i] : 0; }
    Vec3 Point(std::size_t first = 0) const {
        return {(*this)[first], (*this)[first + 1], (*this)[first + 2]};
    }

    std::vector<float> numbers;
};

// Reads "key:value" entries. Entries without a value are left out.
std::vector<std::pair<std::string, std::string>> EntriesOf(std::string_view text,
                                                           std::string_view separator) {
    std::vector<std::pair<std::string, std::string>> entries;
    for (const std::string& entry : PartsOf(text, separator))
        if (const auto parts = PartsOf(entry, ":"); parts.size() > 1)
            entries.emplace_back(parts[0], parts[1]);
    return entries;
}

// Reads points that are separated by "|". `numberSeparator` stands between the numbers of a point.
std::vector<Vec3> PointsOf(std::string_view text, std::string_view numberSeparator) {
    std::vector<Vec3> points;
    for (const std::string& point : PartsOf(text, "|"))
        points.push_back(LevelNumbers(point, numberSeparator).Point());
    return points;
}

// The scene's manager. If the scene has none, makes one on a new object with this name.
template <class Manager>
Manager& ManagerNamed(const char* name) {
    if (!Manager::instance()) SceneObject::Create(name)->Add<Manager>();
    return *Manager::instance();
}

SceneObject& MakeAt(std::string name, SceneObject& parent, Vec3 position, Vec3 angles = {}) {
    SceneObject& object = *SceneObject::Create(std::move(name), &parent);
    object.SetPlace(position, engine::Rotation::Euler(angles));
    return object;
}

// `firstNumber` only matters for the names of the nodes.
engine::Ref<engine::Spline> MakeSpline(std::string name, SceneObject& parent, const std::vector<Vec3>& points,
                                       int firstNumber) {
    SceneObject& object = *SceneObject::Create(std::move(name), &parent);
    for (const Vec3& point : points) MakeAt(Format("Point_{0}", firstNumber++), object, point);
    // The spline takes the object's children as its nodes.
    return object.Add<engine::Spline>();
}

engine::Ref<SceneObject> MakeHole(std::string_view path, Vec3 position) {
    const engine::TemplateRef original = engine::Template::Named(path);
    if (!original) throw engine::Error(Format("there is no template \"{0}\"", path));
    const auto hole = original->Clone(position);
    ManagerNamed<HoleGeneratedManager>("HoleGeneratedManager").Add(*hole);
    return hole;
}

}  // namespace

void LevelBuilder::Build(int levelMission, int mission) {
    // The mission's flying routes replace those of the map, which disappear at the end of the frame.
    for (SceneObject* route : FlyRouteManager::instance()->Object().Children()) route->Destroy();
    // Nothing looks for these two names. V3 stands for missions with spawn points of their own.
    spawnHolder = SceneObject::Create("SpawnPointV3", &director);
    targetHolder = SceneObject::Create("TargetPointV3", &director);

    ConfigManager& tables = *ConfigManager::instance();
    const auto* level =
        tables.ConfigLevelInfo()->FindFirst([&](const auto& row) { return row.Mission == levelMission; });
    for (const auto& [key, value] : EntriesOf(level ? level->ExtentData : "", "|")) {
        const std::vector<std::string> entries = PartsOf(value, ";");
        if (key == "JumperPos") MakeJumperPoints(entries);
        if (key == "NavMeshLink") MakeLinks(entries);
        for (const std::string& entry : entries) {
            if (key == "ChangeShader") ChangeShader(entry);
            if (key == "GroundHole") MakeGroundHole(entry);
        }
    }

    // One table has the rows of all missions. The first call adds those of this mission if they are missing.
    for (const Row* row : tables.GetConfigLevelDesignPosition(mission)->GetAllConfigsByMissionID(mission)) {
        const auto entries = EntriesOf(row->ExtentData, ";");
        const Extras extras(entries.begin(), entries.end());
        if (extras.contains("RavenPath"))
            MakeRavenPath(*row, extras.at("RavenPath"));
        else if (row->FlyingPath.empty())
            MakeSpawnPoint(*row, extras);
        else
            MakeFlyingPath(*row, extras);
    }
    if (!ravenPaths.empty()) RavenSplineManager::instance()->InitRavenPath(ravenPaths);
    if (!areas.empty()) AreaManager::instance()->Init(areas);
}

// ---- The ground, jumper points, links and ground holes: the mission's row of ConfigLevelInfo

// Gives the ground a shader in which holes can open. An entry is "name of the object,number of the material".
// Our solids have only one material, number 0, so entries for other numbers are ignored.
void LevelBuilder::ChangeShader(const std::string& entry) {
    const std::size_t comma = entry.rfind(',');
    const auto shaderWithHoles = engine::Shader::Named("Legacy Shaders/Diffuse - Hole");
    if (comma == entry.npos || engine::ParseInt(entry.substr(comma + 1)) != 0 || !shaderWithHoles) return;
    const auto allSolids = engine::FindAll<engine::Solids>();
    const auto nameOf = [](const auto& solids) { return solids->Name(); };
    const auto ground = std::ranges::find(allSolids, entry.substr(0, comma), nameOf);
    if (ground == allSolids.end()) return;
    const auto& material = (*ground)->SharedMaterial();
    if (material && material->Shader() && material->Shader()->Name() == "Legacy Shaders/Diffuse")
        material->SetShader(shaderWithHoles);
}

// Makes the places to which the jumping enemy ("jumper") leaps. An entry is "x,y,z".
void LevelBuilder::MakeJumperPoints(const std::vector<std::string>& entries) {
    JumperManager& manager = ManagerNamed<JumperManager>("JumperManager");
    std::vector<engine::Ref<JumperPos>> points;
    for (const std::string& entry : entries) {
        const std::string name = Format("JumperPosGenerated_{0}", points.size() + 1);
        points.push_back(MakeAt(name, manager.Object(), LevelNumbers(entry, ",").Point()).Add<JumperPos>());
    }
    manager.InitJumperPos(std::move(points));
}

// An entry is "start_end". Each end has six numbers, separated by commas: its position and its angles.
void LevelBuilder::MakeLinks(const std::vector<std::string>& entries) {
    NavMeshLinkManager& manager = ManagerNamed<NavMeshLinkManager>("NavMeshLinkManager");
    NavMeshLinkManager::Links links;
    for (const std::string& entry : entries) {
        const std::vector<std::string> ends = PartsOf(entry, "_");
        const LevelNumbers start(ends.at(0), ","), end(ends.at(1), ",");
        SceneObject& object =
            *SceneObject::Create(Format("GeneratedLink_{0}", links.size()), &manager.Object());
        object.SetActive(false);  // until the manager's Init below
        const auto link = links.emplace_back(object.Add<engine::NavigationLink>());
        link->SetType(kLinkAgentType);
        link->SetEnds(MakeAt("StartTrans", object, start.Point(), start.Point(3)),
                      MakeAt("EndTrans", object, end.Point(), end.Point(3)));
    }
    manager.Init(std::move(links));
}

// An entry is "x,y,z,kind,pitch,height". With a `kind` above 0, the second of two templates is used. `pitch`
// (degrees) tilts the model of the hole, and `height` is in metres above the ground.
void LevelBuilder::MakeGroundHole(const std::string& entry) {
    const LevelNumbers numbers(entry, ",");
    const Place hole = MakeHole(DUtil::GetPathGroundHole(numbers[3] > 0), numbers.Point());
    hole->SetName("GeneratedGroundHole");
    hole->Get<GroundHole>()->Offset = {numbers[4], numbers[5]};
}

// ---- Spawn points and flying routes: the rows of ConfigLevelDesignPosition

void LevelBuilder::MakeSpawnPoint(const Row& row, const Extras& extras) {
    const LevelNumbers place(row.SpawnPoint, ";");
    const std::string name = Format("ZombieSpawnPoint_{0}_{1}", spawnPoints.size(), row.ID);
    ZombiePlacement& placement = *MakeAt(name, *spawnHolder, place.Point()).Add<ZombiePlacement>();
    placement.appearanceType = AppearanceType{row.AppearType};
    placement.zombieRotate = place[3];  // degrees
    // "JumpAnyHeight" has the height of the roof, and the length and height of the leap from it.
    if (const auto jump = extras.find("JumpAnyHeight"); jump != extras.end()) {
        const LevelNumbers numbers(jump->second, ",");
        placement.AppearHeight = numbers[0];
        placement.AppearJumpDistance = numbers[1];
        placement.AppearJumpRunHeight = numbers[2];
    }
    if (const auto ceiling = extras.find("BrokenCeiling"); ceiling != extras.end())
        BreakCeiling(placement, ceiling->second);
    if (placement.appearanceType == AppearanceType::Broken_Ceiling)
        placement.zombieRotate = static_cast<float>(engine::Random::Range(0, 360));
    placement.Object().SetAngles({0, placement.zombieRotate, 0});
    MakeJump(row, placement);
    spawnPoints.push_back(placement.Object());
}

// `ceiling` is "breaks,x,y,z,skips": whether a hole breaks into the ceiling (above 0), the point in the
// ceiling from which the enemy falls, and whether he leaves out the first step of his fall (above 0).
void LevelBuilder::BreakCeiling(ZombiePlacement& placement, const std::string& ceiling) {
    const LevelNumbers numbers(ceiling, ",");
    const bool breaks = numbers[0] > 0;
    const Vec3 pointInCeiling = numbers.Point(1);
    placement.AppearHeight = pointInCeiling.y - placement.Position().y;
    placement.SkipFalldownStep0 = numbers[4] > 0;
    if (!breaks || placement.appearanceType != AppearanceType::Broken_Ceiling) return;
    const Place hole = MakeHole(DUtil::GetPathCeilingHole(mapPosition), pointInCeiling);
    hole->GetBelow<ObjectFallDown>(/*withInactive=*/true)->Distance =
        placement.AppearHeight - kCeilingAboveDebris;
    // The hole faces roughly against the yaw in the table. The enemy himself gets a random yaw afterwards.
    const int turn = 180 + engine::Random::Range(-60, 60);  // degrees
    hole->SetAngles({0, placement.zombieRotate + static_cast<float>(turn), 0});
}

// Makes the point to which enemies go first, and the path on which they jump from there. For a row without a
// JumpPoint it makes neither, and the enemies go straight to the player.
void LevelBuilder::MakeJump(const Row& row, ZombiePlacement& placement) {
    const LevelNumbers place(row.JumpPoint, ";");
    if (place.Point() == Vec3{} && place[3] == 0) return;
    SceneObject& point = MakeAt(Format("JumpPos_{0}_{1}", spawnPoints.size(), row.ID), *targetHolder,
                                place.Point(), {0, place[3], 0});
    point.Add<ZombieWayPoint>()->ActionType = WayPointAction{row.WayPointActionType};
    WayPointPath& path = *point.Add<WayPointPath>();
    // Only counts for the actions StepUp and None. For the others, AutoGenerateNode chooses the type.
    path.myType = WayPointPath::MyType{row.WayPointPathType};
    const auto pointOf = [](const std::string& text) { return LevelNumbers(text, ";").Point(); };
    path.AutoGenerateNode(place.Point(), pointOf(row.WayPoint), pointOf(row.TopWallPoint1),
                          pointOf(row.TopWallPoint2));
    placement.Target = {point};
    wayPoints.push_back(point);
}

// Besides its path a row can have a "BoxArea": "key*size*centre" of an area in which flying enemies hover.
// Rows with the same key share their area.
void LevelBuilder::MakeFlyingPath(const Row& row, const Extras& extras) {
    const std::vector<Vec3> points = PointsOf(row.FlyingPath, ";");
    const std::string name = Format("FlyingPath_{0}_{1}", flyingPaths, row.ID);
    ++flyingPaths;
    const auto spline = MakeSpline(name, FlyRouteManager::instance()->Object(), points, /*firstNumber=*/1);
    // The route gets as many straight segments as it has points.
    spline->Object().Add<DRoute>()->numSegments = static_cast<int>(points.size());

    const auto box = extras.find("BoxArea");
    if (box == extras.end()) return;
    const std::vector<std::string> parts = PartsOf(box->second, "*");
    if (IsOneOf(parts.at(0), areaKeys)) return;
    areaKeys.push_back(parts[0]);
    SceneObject& area =
        MakeAt(Format("GeneratedAttackArea_{0}", areas.size() + 1),
               ManagerNamed<AreaManager>("BatAreaManager").Object(), LevelNumbers(parts.at(2), ",").Point());
    areas.emplace_back(area.Add<AttackArea>())->Size = LevelNumbers(parts[1], ",").Point();
}

// A raven flies in along the row's path, and then round and round. `movePath` is "key*points" of its round.
// Rows with the same key share the round.
void LevelBuilder::MakeRavenPath(const Row& row, const std::string& movePath) {
    SceneObject& manager = ManagerNamed<RavenSplineManager>("RavenSplineManager").Object();
    SceneObject& appearHolder = *SceneObject::Create("GeneratedAppear", &manager);
    SceneObject& moveHolder = *SceneObject::Create("GeneratedMove", &manager);
    std::vector<Vec3> points = PointsOf(row.FlyingPath, ";");
    const Vec3 last = points.at(points.size() - 1);  // a copy, because `insert` moves the elements
    // These copies are the end nodes. Calculate moves them onto the round.
    points.insert(points.end(), kRavenEndNodes, last);
    const auto appear = MakeSpline(Format("Appear_{0}_{1}", ravenPaths.size(), row.ID), appearHolder, points,
                                   /*firstNumber=*/0);

    const std::vector<std::string> parts = PartsOf(movePath, "*");
    engine::Ref<engine::Spline>& round = ravenRounds[parts.at(0)];
    if (!round) {
        round = MakeSpline("Move_" + parts[0], moveHolder, PointsOf(parts.at(1), ","), /*firstNumber=*/0);
        round->closed = true;
    }
    RavenAppearPath& path = *ravenPaths.emplace_back(appear->Object().Add<RavenAppearPath>());
    path.appearSpline = appear;
    path.moveSpline = round;
    path.numEndNodes = kRavenEndNodes;
    // The end nodes begin at a fifth of the round, and are 5 metres apart.
    path.val = 0.2f;
    path.alpha = 5;
    path.Calculate();
}

}  // namespace Orvale
