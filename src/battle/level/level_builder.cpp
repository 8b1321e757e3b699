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

constexpr int kLinkAgentType = 5;
constexpr int kRavenEndNodes = 3;
constexpr float kCeilingAboveDebris = 4.6f;

std::vector<std::string> PartsOf(std::string_view text, std::string_view separator) {
    return engine::Split(text, separator, engine::EmptyParts::Drop);
}

// Those that a text leaves out are 0.
struct LevelNumbers {
    LevelNumbers(std::string_view text, std::string_view separator) {
        for (const std::string& part : PartsOf(text, separator)) all.push_back(DUtil::FloatParse(part));
    }
    float operator[](std::size_t i) const { return i < all.size() ? all[i] : 0; }
    Vec3 Point(std::size_t first = 0) const {
        return {(*this)[first], (*this)[first + 1], (*this)[first + 2]};
    }

    std::vector<float> all;
};

// Of "key:value" entries.
std::vector<std::pair<std::string, std::string>> EntriesOf(std::string_view text,
                                                           std::string_view separator) {
    std::vector<std::pair<std::string, std::string>> entries;
    for (const std::string& entry : PartsOf(text, separator))
        if (const auto parts = PartsOf(entry, ":"); parts.size() > 1)
            entries.emplace_back(parts[0], parts[1]);
    return entries;
}

std::vector<Vec3> PointsOf(std::string_view text, std::string_view withinPoint) {
    std::vector<Vec3> points;
    for (const std::string& point : PartsOf(text, "|"))
        points.push_back(LevelNumbers(point, withinPoint).Point());
    return points;
}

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

engine::Ref<engine::Spline> MakeSpline(std::string name, SceneObject& parent, const std::vector<Vec3>& points,
                                       int firstNumber) {
    SceneObject& object = *SceneObject::Create(std::move(name), &parent);
    for (const Vec3& point : points) MakeAt(Format("Point_{0}", firstNumber++), object, point);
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
    for (SceneObject* route : FlyRouteManager::instance()->Object().Children()) route->Destroy();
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

// ---- The level

// Ground in which holes are to open. A solid has one material, number 0.
void LevelBuilder::ChangeShader(const std::string& entry) {
    const std::size_t comma = entry.rfind(',');
    const auto holed = engine::Shader::Named("Legacy Shaders/Diffuse - Hole");
    if (comma == entry.npos || engine::ParseInt(entry.substr(comma + 1)) != 0 || !holed) return;
    const auto all = engine::FindAll<engine::Solids>();
    const auto solids =
        std::ranges::find(all, entry.substr(0, comma), [](const auto& one) { return one->Name(); });
    if (solids == all.end()) return;
    const auto& material = (*solids)->SharedMaterial();
    if (material && material->Shader() && material->Shader()->Name() == "Legacy Shaders/Diffuse")
        material->SetShader(holed);
}

void LevelBuilder::MakeJumperPoints(const std::vector<std::string>& entries) {
    JumperManager& manager = ManagerNamed<JumperManager>("JumperManager");
    std::vector<engine::Ref<JumperPos>> points;
    for (const std::string& entry : entries) {
        const std::string name = Format("JumperPosGenerated_{0}", points.size() + 1);
        points.push_back(MakeAt(name, manager.Object(), LevelNumbers(entry, ",").Point()).Add<JumperPos>());
    }
    manager.InitJumperPos(std::move(points));
}

void LevelBuilder::MakeLinks(const std::vector<std::string>& entries) {
    NavMeshLinkManager& manager = ManagerNamed<NavMeshLinkManager>("NavMeshLinkManager");
    NavMeshLinkManager::Links links;
    for (const std::string& entry : entries) {
        const std::vector<std::string> ends = PartsOf(entry, "_");
        const LevelNumbers start(ends.at(0), ","), end(ends.at(1), ",");
        SceneObject& object =
            *SceneObject::Create(Format("GeneratedLink_{0}", links.size()), &manager.Object());
        object.SetActive(false);
        const auto link = links.emplace_back(object.Add<engine::NavigationLink>());
        link->SetType(kLinkAgentType);
        link->SetEnds(MakeAt("StartTrans", object, start.Point(), start.Point(3)),
                      MakeAt("EndTrans", object, end.Point(), end.Point(3)));
    }
    manager.Init(std::move(links));
}

void LevelBuilder::MakeGroundHole(const std::string& entry) {
    const LevelNumbers numbers(entry, ",");
    const Place hole = MakeHole(DUtil::GetPathGroundHole(numbers[3] > 0), numbers.Point());
    hole->SetName("GeneratedGroundHole");
    hole->Get<GroundHole>()->Offset = {numbers[4], numbers[5]};
}

// ---- The rows

void LevelBuilder::MakeSpawnPoint(const Row& row, const Extras& extras) {
    const LevelNumbers place(row.SpawnPoint, ";");
    const std::string name = Format("ZombieSpawnPoint_{0}_{1}", spawnPoints.size(), row.ID);
    ZombiePlacement& placement = *MakeAt(name, *spawnHolder, place.Point()).Add<ZombiePlacement>();
    placement.appearanceType = AppearanceType{row.AppearType};
    placement.zombieRotate = place[3];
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

void LevelBuilder::BreakCeiling(ZombiePlacement& placement, const std::string& ceiling) {
    const LevelNumbers numbers(ceiling, ",");
    placement.AppearHeight = numbers[2] - placement.Position().y;
    placement.SkipFalldownStep0 = numbers[4] > 0;
    if (numbers[0] <= 0 || placement.appearanceType != AppearanceType::Broken_Ceiling) return;
    const Place hole = MakeHole(DUtil::GetPathCeilingHole(mapPosition), numbers.Point(1));
    hole->GetBelow<ObjectFallDown>(true)->Distance = placement.AppearHeight - kCeilingAboveDebris;
    hole->SetAngles(
        {0, placement.zombieRotate + static_cast<float>(180 + engine::Random::Range(-60, 60)), 0});
}

void LevelBuilder::MakeJump(const Row& row, ZombiePlacement& placement) {
    const LevelNumbers place(row.JumpPoint, ";");
    if (place.Point() == Vec3{} && place[3] == 0) return;
    SceneObject& point = MakeAt(Format("JumpPos_{0}_{1}", spawnPoints.size(), row.ID), *targetHolder,
                                place.Point(), {0, place[3], 0});
    point.Add<ZombieWayPoint>()->ActionType = WayPointAction{row.WayPointActionType};
    WayPointPath& path = *point.Add<WayPointPath>();
    path.myType = WayPointPath::MyType{row.WayPointPathType};
    const auto pointOf = [](const std::string& text) { return LevelNumbers(text, ";").Point(); };
    path.AutoGenerateNode(place.Point(), pointOf(row.WayPoint), pointOf(row.TopWallPoint1),
                          pointOf(row.TopWallPoint2));
    placement.Target = {point};
    wayPoints.push_back(point);
}

void LevelBuilder::MakeFlyingPath(const Row& row, const Extras& extras) {
    const std::vector<Vec3> points = PointsOf(row.FlyingPath, ";");
    const auto spline = MakeSpline(Format("FlyingPath_{0}_{1}", flyingPaths++, row.ID),
                                   FlyRouteManager::instance()->Object(), points, 1);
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

// Ravens with the same key share one round.
void LevelBuilder::MakeRavenPath(const Row& row, const std::string& movePath) {
    SceneObject& manager = ManagerNamed<RavenSplineManager>("RavenSplineManager").Object();
    SceneObject &appearHolder = *SceneObject::Create("GeneratedAppear", &manager),
                &moveHolder = *SceneObject::Create("GeneratedMove", &manager);
    std::vector<Vec3> points = PointsOf(row.FlyingPath, ";");
    points.insert(points.end(), kRavenEndNodes, Vec3(points.at(points.size() - 1)));
    const auto appear =
        MakeSpline(Format("Appear_{0}_{1}", ravenPaths.size(), row.ID), appearHolder, points, 0);

    const std::vector<std::string> parts = PartsOf(movePath, "*");
    engine::Ref<engine::Spline>& round = ravenRounds[parts.at(0)];
    if (!round) {
        round = MakeSpline("Move_" + parts[0], moveHolder, PointsOf(parts.at(1), ","), 0);
        round->closed = true;
    }
    RavenAppearPath& path = *ravenPaths.emplace_back(appear->Object().Add<RavenAppearPath>());
    path.appearSpline = appear;
    path.moveSpline = round;
    path.numEndNodes = kRavenEndNodes;
    path.val = 0.2f;
    path.alpha = 5;
    path.Calculate();
}

}  // namespace Orvale
