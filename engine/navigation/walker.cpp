#include "engine/navigation/walker.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Metres.
constexpr float kFoothold = 1;  // the greatest distance between an agent and the ground on which it stands
constexpr float kWallsInSight = 2.5f;  // the distance up to which a walker knows the walls around it
constexpr float kShortCut = 10;        // how far ahead a walker looks for a straighter path
constexpr float kCloseToLink = 0.2f;   // the distance from a link at which a walker begins to cross it

}  // namespace

Walker::Walker(NavigationAgent& agent) : agent(agent) { corridor.init(NavigationMesh::kLongestRoute); }

// Gets the mesh as it is now. Returns whether it has changed since the last call.
bool Walker::TakeMesh() {
    mesh = NavigationMesh::Of(agent.Type());
    const bool areAreasNew = static_cast<unsigned short>(agent.Areas().bits) != filter.getIncludeFlags();
    if (areAreasNew) {
        filter = NavigationMesh::FilterOf(agent.Areas());
        isPending = hasDestination;
    }
    const std::uint64_t before = version;
    version = mesh ? mesh->Version() : 0;
    return before != version;
}

bool Walker::FindGround() {
    const bool isMeshNew = TakeMesh();
    if (!isMeshNew && isOnGround) return true;
    // On a wall, `position` only means something for the old mesh.
    const bool isOnWall = !(up == Vec3::Up());
    const Vec3 from = isOnGround && !isOnWall ? position : GroundBelowObject();
    const bool wasSearchedInVain = !isMeshNew && noGroundAt == from;
    if (wasSearchedInVain) return false;
    isOnGround = false;
    noGroundAt = from;
    const auto spot = mesh ? mesh->Nearest(from, kFoothold, filter) : NavigationMesh::Spot();
    if (spot) StandAt(spot);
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

// ---- The path

bool Walker::GoTo(Vec3 point) {
    if (!FindGround() || !mesh->Nearest(point, NavigationMesh::kReach, filter)) return false;
    destination = point;
    hasDestination = true;
    isPending = true;
    return true;
}

void Walker::ForgetPath() {
    hasDestination = false;
    isPending = false;
    status = PathStatus::None;
}

void Walker::Search() {
    isPending = false;
    const NavigationMesh::Spot start{corridor.getFirstPoly(), FromDetour(corridor.getPos())};
    const NavigationMesh::Spot goal = mesh->Nearest(destination, NavigationMesh::kReach, filter);
    const NavigationMesh::Route route = goal ? mesh->FindRoute(start, goal, filter) : NavigationMesh::Route();
    status = route.status;
    if (status != PathStatus::None)
        corridor.setCorridor(&route.end.x, route.polygons.data(), static_cast<int>(route.polygons.size()));
}

NavigationPath Walker::Path() const {
    if (status == PathStatus::None) return {};
    const dtPolyRef* polygons = corridor.getPath();
    const NavigationMesh::Route ahead{
        {polygons, polygons + corridor.getPathCount()}, FromDetour(corridor.getTarget()), status};
    return {mesh->Corners(FromDetour(corridor.getPos()), ahead), status};
}

// ---- When something else moves the walker

bool Walker::Warp(Vec3 point) {
    FindGround();  // if there is no ground at the point, the walker needs a valid place where it is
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
    const Vec3 toPoint = point - InWorld();
    const float heightOfPoint = Dot(toPoint, up);
    const float distanceOnGround = (toPoint - up * heightOfPoint).Length();
    const bool isThere = distanceOnGround <= agent.Radius() && std::abs(heightOfPoint) <= kFoothold;
    if (isThere) return true;
    const auto spot = mesh->Nearest(point, kFoothold, filter);
    if (spot) StandAt(spot);
    return bool(spot);
}

void Walker::FollowObject() {
    if (!agent.MovesObject() || objectAt == agent.Position()) return;
    if (MoveTo(GroundBelowObject())) return;
    isOnGround = false;
    noGroundAt = GroundBelowObject();
}

// ---- A step

void Walker::Steer(float seconds) {
    wish = {};
    if (isStopped || isCrossing || status == PathStatus::None) return;
    constexpr int kCorners = 4;  // of the path, beginning with the next one
    std::array<Vec3, kCorners> corners;
    std::array<unsigned char, kCorners> flags;
    std::array<dtPolyRef, kCorners> polygons;
    dtNavMeshQuery& query = mesh->Query();
    const int count =
        corridor.findCorners(&corners[0].x, flags.data(), polygons.data(), kCorners, &query, &filter);
    if (count == 0) return;  // the walker has arrived
    const int last = count - 1;

    // When others have pushed the walker aside, a better path than the old one may exist. From time to time
    // it looks for a straight line to a corner ahead, and more rarely for other polygons nearby.
    constexpr unsigned kStepsUntilStraighter = 8, kStepsUntilNewPolygons = 64;
    ++steps;
    if (steps % kStepsUntilStraighter == 0)
        corridor.optimizePathVisibility(&corners[std::min(1, last)].x, kShortCut, &query, &filter);
    if (steps % kStepsUntilNewPolygons == 0) corridor.optimizePathTopology(&query, &filter);

    // The list of corners ends at the first link.
    const bool isLinkNext = flags[last] & DT_STRAIGHTPATH_OFFMESH_CONNECTION;
    const float reach = kCloseToLink + agent.Speed() * seconds;
    if (isLinkNext && Distance(position.Flat(), corners[last].Flat()) < reach) {
        dtPolyRef ends[2];
        Vec3 start;
        if (!corridor.moveOverOffmeshConnection(polygons[last], ends, &start.x, &linkEnd.x, &query)) return;
        position = InWorld();  // on a link, positions are those of the world
        linkEnd = mesh->Unfolded().ToWorld(linkEnd);
        isCrossing = true;
        link = mesh->LinkAt(polygons[last]);
        return;
    }

    float distanceLeft = kInfinity;  // only known if the end of the path is among the corners
    const bool isEndKnown = flags[last] & DT_STRAIGHTPATH_END;
    if (isEndKnown) {
        distanceLeft = Distance(position.Flat(), corners[0].Flat()) - agent.StoppingDistance();
        for (int i = 0; i < last; ++i) distanceLeft += Distance(corners[i].Flat(), corners[i + 1].Flat());
    }
    if (distanceLeft <= 0) return;
    // The walker brakes with half of its acceleration, and keeps the other half for avoiding others. The
    // third limit below keeps this step from going beyond the goal.
    const float brakingSpeed = std::sqrt(agent.Acceleration() * distanceLeft);
    const float speed = std::min({agent.Speed(), brakingSpeed, distanceLeft / seconds});
    wish = (corners[0] - position).Flat().Normalized() * std::max(0.0f, speed);
}

void Walker::CrossLink(float seconds) {
    velocity = isStopped ? Vec3() : (linkEnd - position).Normalized() * agent.Speed();
    position = MoveTowards(position, linkEnd, velocity.Length() * seconds);
    const bool hasCrossed = position == linkEnd;
    if (!hasCrossed) return;
    position = FromDetour(corridor.getPos());  // the link's end on the mesh
    isCrossing = false;
    link = nullptr;
}

void Walker::Settle() {
    corridor.movePosition(&position.x, &mesh->Query(), &filter);
    position = FromDetour(corridor.getPos());
    up = SurfaceTurn() * Vec3::Up();
    // Without a path, the corridor is only the polygon on which the walker stands.
    if (status == PathStatus::None) corridor.reset(corridor.getFirstPoly(), &position.x);
}

// The list of walls stays as it is until the walker has moved a good distance.
const dtLocalBoundary& Walker::Walls() {
    const float moved = Distance(position.Flat(), FromDetour(walls.getCenter()).Flat());
    if (moved > kWallsInSight / 4)
        walls.update(corridor.getFirstPoly(), &position.x, kWallsInSight, &mesh->Query(), &filter);
    return walls;
}

void Walker::TakeObjectAlong(float seconds) {
    SceneObject& object = agent.Object();
    const Vec3 movement = velocity.Flat();
    const bool isWalking = movement.SquaredLength() > 1e-4f;
    if (agent.TurnsObject() && isWalking && seconds > 0) {
        const Rotation turn = object.Turn(), ahead = SurfaceTurn() * Rotation::Look(movement);
        if (!(turn == ahead)) object.SetTurn(RotateTowards(turn, ahead, agent.AngularSpeed() * seconds));
    }
    if (!agent.MovesObject()) return;
    const Vec3 place = InWorld() + up * agent.BaseOffset();
    if (!(place == object.Position())) object.SetPosition(place);
    objectAt = object.Position();
}

}  // namespace engine
