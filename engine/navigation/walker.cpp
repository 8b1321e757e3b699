#include "engine/navigation/walker.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float kFoothold = 1;  // an agent stands on ground that is no further away
constexpr float kWallsInSight = 2.5f;
constexpr float kShortCut = 10;  // how far ahead it looks for a straighter way
constexpr float kCloseToLink = 0.2f;

}  // namespace

Walker::Walker(NavigationAgent& agent) : agent(agent) { corridor.init(NavigationMesh::kLongestWay); }

bool Walker::TakeMesh() {
    mesh = NavigationMesh::Of(agent.Type());
    if (static_cast<unsigned short>(agent.Areas().bits) != filter.getIncludeFlags()) {
        filter = NavigationMesh::FilterOf(agent.Areas());
        isPending = hasDestination;
    }
    const std::uint64_t before = std::exchange(version, mesh ? mesh->Version() : 0);
    return before != version;
}

bool Walker::FindGround() {
    const bool isNews = TakeMesh(), isOnWall = !(up == Vec3::Up());
    if (!isNews && isOnGround) return true;
    const Vec3 from = isOnGround && !isOnWall ? position : GroundBelowObject();
    if (!isNews && noGroundAt == from) return false;
    isOnGround = false;
    noGroundAt = from;
    if (const auto spot = mesh ? mesh->Nearest(from, kFoothold, filter) : NavigationMesh::Spot())
        StandAt(spot);
    return isOnGround;
}

void Walker::StandAt(const NavigationMesh::Spot& spot) {
    corridor.reset(spot.polygon, &spot.point.x);
    walls.reset();
    position = spot.point;
    up = mesh->Unfolded().TurnAt(position) * Vec3::Up();
    objectAt = agent.Position();
    isOnGround = true;
    isCrossing = false;
    link = nullptr;
    status = PathStatus::None;
    isPending = hasDestination;
}

// ---- The way

bool Walker::GoTo(Vec3 point) {
    if (!FindGround() || !mesh->Nearest(point, NavigationMesh::kReach, filter)) return false;
    destination = point;
    hasDestination = isPending = true;
    return true;
}

void Walker::ForgetPath() {
    hasDestination = isPending = false;
    status = PathStatus::None;
}

void Walker::Search() {
    isPending = false;
    const NavigationMesh::Spot start{corridor.getFirstPoly(), FromDetour(corridor.getPos())};
    const NavigationMesh::Spot goal = mesh->Nearest(destination, NavigationMesh::kReach, filter);
    const NavigationMesh::Way way = goal ? mesh->FindWay(start, goal, filter) : NavigationMesh::Way();
    status = way.status;
    if (status != PathStatus::None)
        corridor.setCorridor(&way.end.x, way.polygons.data(), static_cast<int>(way.polygons.size()));
}

NavigationPath Walker::Path() const {
    if (status == PathStatus::None) return {};
    const dtPolyRef* polygons = corridor.getPath();
    return {mesh->Corners(
                FromDetour(corridor.getPos()),
                {{polygons, polygons + corridor.getPathCount()}, FromDetour(corridor.getTarget()), status}),
            status};
}

// ---- Moved from outside

bool Walker::Warp(Vec3 point) {
    FindGround();  // where it stays when there is none at the point
    const auto spot = mesh ? mesh->Nearest(point, NavigationMesh::kReach, filter) : NavigationMesh::Spot();
    if (!spot) return false;
    StandAt(spot);
    return true;
}

bool Walker::MoveTo(Vec3 point) {
    if (!std::isfinite(point.SquaredLength())) return false;
    isCrossing = false;
    link = nullptr;
    position = mesh->Unfolded().ToFlatAt(FromDetour(corridor.getPos()), point);
    Settle();
    const Vec3 missed = point - InWorld();
    const float above = Dot(missed, up);
    if ((missed - up * above).Length() <= agent.Radius() && std::abs(above) <= kFoothold) return true;
    const auto spot = mesh->Nearest(point, kFoothold, filter);
    if (spot) StandAt(spot);
    return bool(spot);
}

void Walker::FollowObject() {
    if (!agent.MovesObject() || objectAt == agent.Position()) return;
    if (!MoveTo(GroundBelowObject())) {
        isOnGround = false;
        noGroundAt = GroundBelowObject();
    }
}

// ---- A step

void Walker::Steer(float seconds) {
    wish = {};
    if (isStopped || isCrossing || status == PathStatus::None) return;
    constexpr int kCorners = 4;
    std::array<Vec3, kCorners> corners;
    std::array<unsigned char, kCorners> flags;
    std::array<dtPolyRef, kCorners> polygons;
    dtNavMeshQuery& query = mesh->Query();
    const int count =
        corridor.findCorners(&corners[0].x, flags.data(), polygons.data(), kCorners, &query, &filter);
    if (count == 0) return;  // it has arrived
    const int last = count - 1;

    // Others push it aside, and then there may be a better way than the old one.
    ++steps;
    if (steps % 8 == 0)
        corridor.optimizePathVisibility(&corners[std::min(1, last)].x, kShortCut, &query, &filter);
    if (steps % 64 == 0) corridor.optimizePathTopology(&query, &filter);

    if (flags[last] & DT_STRAIGHTPATH_OFFMESH_CONNECTION &&
        Distance(position.Flat(), corners[last].Flat()) < kCloseToLink + agent.Speed() * seconds) {
        dtPolyRef ends[2];
        Vec3 start;
        if (!corridor.moveOverOffmeshConnection(polygons[last], ends, &start.x, &linkEnd.x, &query)) return;
        position = InWorld();
        linkEnd = mesh->Unfolded().ToWorld(linkEnd);
        isCrossing = true;
        link = mesh->LinkAt(polygons[last]);
        return;
    }

    float rest = kInfinity;
    if (flags[last] & DT_STRAIGHTPATH_END) {
        rest = Distance(position.Flat(), corners[0].Flat()) - agent.StoppingDistance();
        for (int i = 0; i < last; ++i) rest += Distance(corners[i].Flat(), corners[i + 1].Flat());
    }
    if (rest <= 0) return;
    // Half the acceleration is for braking, the other half for what comes in between.
    const float pace = std::min({agent.Speed(), std::sqrt(agent.Acceleration() * rest), rest / seconds});
    wish = (corners[0] - position).Flat().Normalized() * std::max(0.0f, pace);
}

void Walker::CrossLink(float seconds) {
    velocity = isStopped ? Vec3() : (linkEnd - position).Normalized() * agent.Speed();
    position = MoveTowards(position, linkEnd, velocity.Length() * seconds);
    if (!(position == linkEnd)) return;
    position = FromDetour(corridor.getPos());
    isCrossing = false;
    link = nullptr;
}

void Walker::Settle() {
    corridor.movePosition(&position.x, &mesh->Query(), &filter);
    position = FromDetour(corridor.getPos());
    up = SurfaceTurn() * Vec3::Up();
    if (status == PathStatus::None) corridor.reset(corridor.getFirstPoly(), &position.x);
}

const dtLocalBoundary& Walker::Walls() {
    if (Distance(position.Flat(), FromDetour(walls.getCenter()).Flat()) > kWallsInSight / 4)
        walls.update(corridor.getFirstPoly(), &position.x, kWallsInSight, &mesh->Query(), &filter);
    return walls;
}

void Walker::TakeObjectAlong(float seconds) {
    SceneObject& object = agent.Object();
    const Vec3 walk = velocity.Flat();
    if (agent.TurnsObject() && walk.SquaredLength() > 1e-4f && seconds > 0) {
        const Rotation turn = object.Turn(), ahead = SurfaceTurn() * Rotation::Look(walk);
        if (!(turn == ahead)) object.SetTurn(RotateTowards(turn, ahead, agent.AngularSpeed() * seconds));
    }
    if (!agent.MovesObject()) return;
    const Vec3 place = InWorld() + up * agent.BaseOffset();
    if (!(place == object.Position())) object.SetPosition(place);
    objectAt = object.Position();
}

}  // namespace engine
