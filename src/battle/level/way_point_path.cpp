#include "battle/level/way_point_path.h"

#include <algorithm>
#include <cmath>

#include "battle/level/zombie_way_point.h"
#include "core/util/geometry.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"

namespace Orvale {

DESCRIBE(WayPointPath, myType, Force, Height, nodes)

using engine::Vec3;

void WayPointPath::RebuildTotalTime() {
    TotalTime = std::sqrt(2 * std::abs(Height) / engine::Physics::Gravity().Length());
}

void WayPointPath::TakeTypeFromWayPoint() {
    const auto point = Get<ZombieWayPoint>();
    if (!point) return;
    if (point->ActionType == WayPointAction::AttackNow) myType = MyType::AttackNow;
    if (point->ActionType == WayPointAction::StepUpFence) myType = MyType::WallJump;
    if (point->ActionType == WayPointAction::JumNow) myType = MyType::Jump;
}

void WayPointPath::AutoGenerateNode(Vec3 start, Vec3 end, Vec3 wall1, Vec3 wall2) {
    TakeTypeFromWayPoint();
    if (myType == MyType::AttackNow) return;
    nodes = {start, wall1, wall2, end};
    Height = std::max(std::abs(start.y - end.y), 2.0f);
    RebuildTotalTime();
    Force = ((end + Vec3::Up() * Height - start) / TotalTime - (end - start).Normalized()).Length();

    const bool hasWall = !(wall1 == Vec3{});
    if (myType == MyType::Jump && !hasWall) Height < 2.1f ? ShapeShortJump() : ShapeHighJump();
    if (myType == MyType::WallJump && hasWall)
        for (Vec3* top : {&nodes[1], &nodes[2]}) top->y = std::max(top->y, start.y + 0.3f);
}

void WayPointPath::ShapeShortJump() {
    const Vec3 from = Position(), end = nodes[3];
    const Vec3 way = Object().Forward().Flat() * engine::Distance(from, end);
    const float drop = std::abs(from.y - end.y);
    const bool isFlat = drop < 0.5f;
    nodes[1] = from + way * (isFlat ? 0.35f : 0.4f);
    nodes[1].y = std::max(end.y, from.y) + (isFlat ? 0.7f : 0.5f);
    nodes[2] = from + way * (isFlat ? 0.75f : std::max(drop * 0.45f, 0.8f));
    nodes[2].y = end.y + (isFlat ? 0.7f : std::max(drop * 0.5f, 0.5f));
}

void WayPointPath::ShapeHighJump() {
    const Vec3 way = Object().Forward() * (Force * TotalTime);
    nodes[1] = Position() + way * 0.4f + Vec3::Up() * 1.5f;
    nodes[2] = Position() + way * 0.85f - Vec3::Up() * (Height * 0.4f);
}

std::vector<Vec3> WayPointPath::Points() const {
    constexpr int kSteps = 24;
    std::vector<Vec3> points;
    for (int step = 0; step <= kSteps; ++step)
        points.push_back(DUtil::CalculateCubicBezierPoint(static_cast<float>(step) / kSteps, nodes[0],
                                                          nodes[1], nodes[2], nodes[3]));
    return points;
}

float WayPointPath::GetLength() const { return engine::NavigationPath{Points()}.Length(); }

Vec3 WayPointPath::GetPosition(float place) const {
    return place <= 0 ? nodes[0] : DUtil::GetPathWithDistance(Points(), place * GetLength()).back();
}

// In a scene, its four children are its nodes.
void WayPointPath::OnCreate() {
    RebuildTotalTime();
    if (Object().Children().size() != nodes.size()) return;
    std::ranges::transform(Object().Children(), nodes.begin(), &engine::SceneObject::Position);
}

engine::Ref<engine::Spline> WayPointPath::InitSpline() {
    TakeTypeFromWayPoint();
    if (myType == MyType::AttackNow) return {};
    const auto spline = Object().GetOrAdd<engine::Spline>();
    if (spline->nodes.size() != nodes.size()) {
        spline->nodes.clear();
        for (const char* name : {"0000", "0001", "0002", "0003"})
            spline->nodes.push_back(engine::SceneObject::Create(name, &Object()));
    }
    spline->kind = myType == MyType::Jump ? engine::Spline::Kind::Bezier : engine::Spline::Kind::Hermite;
    spline->tension = 0;
    for (std::size_t i = 0; i < nodes.size(); ++i) spline->nodes[i]->SetPosition(nodes[i]);
    return spline;
}

float WayPointPath::GetLength() {
    const auto spline = InitSpline();
    return spline ? spline->Length() : 0;
}

}  // namespace Orvale
