#include "battle/level/way_point_path.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/level/zombie_way_point.h"
#include "engine/physics/physics.h"

namespace Orvale {

using engine::Spline, engine::Vec3;

DESCRIBE(WayPointPath, myType, Force, Height, TotalTime, Manual, Snap, Run, Rebuild, Calculate, GetLength)

void WayPointPath::OnCreate() {
    RebuildTotalTime();
    if (Object().ChildCount() != 4) return;  // the path's nodes are made later, or there is no path
    SplineRef = Object().GetOrAdd<Spline>();
    SplineRef->nodes.assign(Object().Children().begin(), Object().Children().end());
    TakeKindFromType();
}

void WayPointPath::RebuildTotalTime() {
    TotalTime = std::sqrt(2 * std::abs(Height) / engine::Physics::Gravity().Length());
}

// ---- The spline

void WayPointPath::InitSpline() {
    if (SplineRef) return;
    TakeTypeFromWayPoint();
    if (myType == MyType::AttackNow) return;
    // Default values. AutoGenerateNode replaces them.
    const bool isOverWall = myType == MyType::WallJump;
    Force = isOverWall ? 0 : 1.5f;
    Manual = isOverWall;
    Snap = true;

    SplineRef = Object().Add<Spline>();
    SplineRef->nodes.clear();
    // Metres from the way point to the next node. For a jump, all nodes are at the way point at first.
    float ahead = 0;
    for (const char* name : {"0000", "0001", "0002", "0003"}) {
        const auto& node = SplineRef->nodes.emplace_back(engine::SceneObject::Create(name, &Object()));
        node->SetLocalPosition({0, 0, ahead});
        if (isOverWall) ++ahead;
    }
    TakeKindFromType();
}

// The actions StepUp and None leave `myType` as it is.
void WayPointPath::TakeTypeFromWayPoint() {
    const auto point = Get<ZombieWayPoint>();
    if (!point) return;
    if (point->ActionType == WayPointAction::AttackNow) myType = MyType::AttackNow;
    if (point->ActionType == WayPointAction::StepUpFence) myType = MyType::WallJump;
    if (point->ActionType == WayPointAction::JumNow) myType = MyType::Jump;
}

// A jump is a curve that only bends towards the two middle nodes. A climb over a wall goes through all nodes
// in straight lines, because its spline has a tension of 0.
void WayPointPath::TakeKindFromType() {
    SplineRef->kind = myType == MyType::WallJump ? Spline::Kind::Hermite : Spline::Kind::Bezier;
    SplineRef->tension = 0;
}

Vec3 WayPointPath::Node(std::size_t number) const {
    return SplineRef ? SplineRef->nodes[number]->Position() : Position();
}
void WayPointPath::SetNode(std::size_t number, Vec3 position) {
    SplineRef->nodes[number]->SetPosition(position);
}

Vec3 WayPointPath::GetPosition(float place) const {
    return SplineRef ? SplineRef->PositionAt(engine::Clamp01(place)) : Position();
}
float WayPointPath::GetLength() const { return SplineRef ? SplineRef->Length() : 0; }

// ---- Working the nodes out

void WayPointPath::AutoGenerateNode(Vec3 start, Vec3 end, Vec3 wall1, Vec3 wall2) {
    InitSpline();
    if (!SplineRef) return;
    constexpr float kLeastHeight = 2;  // metres
    Height = std::max(std::abs(start.y - end.y), kLeastHeight);
    RebuildTotalTime();
    // About the speed that takes an enemy from `start` to `end` in `TotalTime`. The vector of length 1
    // changes it by up to 1 metre a second.
    Force = ((end + Vec3::Up() * Height - start) / TotalTime - (end - start).Normalized()).Length();
    Manual = true;
    Snap = false;
    TakeKindFromType();

    constexpr float kLowestWall = 0.3f, kHighestShortJump = 2.1f;  // metres
    const bool hasWall = !(wall1 == Vec3{});
    if (myType == MyType::WallJump && hasWall)
        for (Vec3* top : {&wall1, &wall2}) top->y = std::max(top->y, start.y + kLowestWall);
    // Without a wall, this puts the two middle nodes at the world's origin. For a Jump they are placed anew
    // below. A WallJump needs a wall.
    SetNode(0, start);
    SetNode(1, wall1);
    SetNode(2, wall2);
    SetNode(3, end);
    if (myType == MyType::Jump && !hasWall) {
        if (Height < kHighestShortJump)
            ShapeShortJump();
        else
            ShapeHighJump();
    }
    if (myType == MyType::AttackNow) ShapeLob();
}

// The following three functions place the two middle nodes. The factors of `way` say how far along the
// path a node is: 0 is the start, 1 the end. The numbers that are added to a height are metres.
void WayPointPath::ShapeShortJump() {
    const Vec3 from = Position(), end = GetEndPosition();
    const Vec3 way = Object().Forward().Flat() * engine::Distance(from, end);
    const float drop = std::abs(from.y - end.y);
    const bool isFlat = drop < 0.5f;  // metres
    SetNode(1, from.Flat() + way * (isFlat ? 0.35f : 0.4f) +
                   Vec3::Up() * (std::max(end.y, from.y) + (isFlat ? 0.7f : 0.5f)));
    // A drop of more than 1.8 metres moves this node from 0.8 of the path towards its end.
    SetNode(2, from.Flat() + way * (isFlat ? 0.75f : std::max(drop * 0.45f, 0.8f)) +
                   Vec3::Up() * (end.y + (isFlat ? 0.7f : std::max(drop * 0.5f, 0.5f))));
}

void WayPointPath::ShapeHighJump() {
    const Vec3 way = Object().Forward() * (Force * TotalTime);
    SetNode(1, Position() + way * 0.4f + Vec3::Up() * 1.5f);
    SetNode(2, Position() + way * 0.85f - Vec3::Up() * (Height * 0.4f));
}

// A high curve. Enemies attack at once at such a way point and don't jump, so it usually has no path. This
// function is only called if the way point already has a spline.
void WayPointPath::ShapeLob() {
    const Vec3 way = Object().Forward().Flat() * (Force * TotalTime);
    SetNode(1, Position() + way * 0.3f + Vec3::Up() * (Height * 0.2f));
    SetNode(2, Position().Flat() + way * 0.8f + Vec3::Up() * (GetEndPosition().y + Height * 0.2f));
}

void WayPointPath::Rebuild() {
    RebuildTotalTime();
    if (SplineRef)
        TakeKindFromType();
    else
        InitSpline();
    Calculate();
}

void WayPointPath::Calculate() {
    const bool isWanted = Run;
    Run = false;
    if (!isWanted || !SplineRef) return;
    // Without `Manual` this only decides about `Height`, because the last node is placed anew below.
    if (Snap) SetNode(3, ZombieWayPoint::OnWalkableGround(GetEndPosition()));
    if (Manual) return;
    Height = std::abs(GetStartPosition().y - GetEndPosition().y);
    const Vec3 way = Object().Forward() * (Force * TotalTime), fall = Vec3::Up() * Height;
    // The second node pulls the path up a little, before the third lets it fall.
    SetNode(0, Position());
    SetNode(1, Position() + way * 0.3f + fall * 0.2f);
    SetNode(2, Position() + way - fall * 0.4f);
    SetNode(3, Position() + way - fall);
}

}  // namespace Orvale
