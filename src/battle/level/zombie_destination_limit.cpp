#include "battle/level/zombie_destination_limit.h"

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/physics.h"

namespace Orvale {

DESCRIBE(ZombieDestinationLimit, Dummy, Trans01, Trans02, Radius)

using engine::Navigation, engine::Rotation, engine::Vec3;

namespace {

// The places on the circle are 10 degrees apart. The markers of the player's limits are turned
// 5 degrees inwards.
constexpr float kDegreesBetweenPlaces = 10, kDegreesInsideLimit = 5;
constexpr int kWallAgentType = 5;  // "Climber" in Navigation.json: the enemies that can walk on walls

engine::PerRun<engine::Ref<ZombieDestinationLimit>> destinationLimit;

}  // namespace

const engine::Ref<ZombieDestinationLimit>& ZombieDestinationLimit::Instance() { return *destinationLimit; }
void ZombieDestinationLimit::OnCreate() { *destinationLimit = this; }

void ZombieDestinationLimit::SetData(engine::SceneObject& hero, float minimum, float maximum,
                                     bool forceHeroPosition, bool useGivenYaw, float yaw) {
    constexpr float kFarthestGround = 3;  // metres from the player's eyes
    // "Humanoid" and "Walkable" (below) are two names of the same area, the ground.
    const engine::NavigationFilter ground{{}, engine::AreaMask::Named("Humanoid")};
    SetPosition(Navigation::Nearest(hero.Position(), kFarthestGround, ground).value_or(hero.Position()));
    Limit = maximum - minimum;
    const bool canLookAllRound = Limit >= 360;
    if (canLookAllRound) {
        Hide();  // the markers keep their last directions, which still limit the places
    } else {
        Object().SetAngles({0, useGivenYaw ? yaw : hero.LocalAngles().y, 0});
        Trans01->SetActive(true);
        Trans02->SetActive(true);
        Trans01->SetAngles({0, minimum + kDegreesInsideLimit, 0});
        Trans02->SetAngles({0, maximum - kDegreesInsideLimit, 0});
    }
    // For a player who walks, the places on walls stay as they were.
    if (forceHeroPosition)
        ListPossibleDes = {Position()};
    else
        CaculatePos();
}

void ZombieDestinationLimit::Hide() {
    Trans01->SetActive(false);
    Trans02->SetActive(false);
}

void ZombieDestinationLimit::CaculatePos() {
    ListPossibleDes.clear();
    const Vec3 ahead = Position() - Dummy->Position();  // `Dummy` is behind the player
    AddGround(ahead);
    Sweep(ahead, -kDegreesBetweenPlaces, *Trans01);
    Sweep(ahead, kDegreesBetweenPlaces, *Trans02);
    if (ListPossibleDes.empty()) {
        ListPossibleDes = {Position()};
        // Asks the game designer (GD) to check the map: it has no walkable ground around the player.
        engine::log::Error("GD CHECK NAVMESH !!!!!!!!!!!!!!!!!!!");
    }
    ListBeetlePossibleDes = FindWalls(kBeetleRange);
    ListGeckoPossibleDes = FindWalls(kGeckoRange);
}

void ZombieDestinationLimit::AddGround(Vec3 direction) {
    const Vec3 wish = Position() + direction.Normalized() * Radius;
    constexpr float kFarthestGround = 1;  // metres
    const engine::NavigationFilter ground{{}, engine::AreaMask::Named("Walkable")};
    if (const auto place = Navigation::Nearest(wish, kFarthestGround, ground))
        ListPossibleDes.push_back(*place);
}

// Adds places to one side of `direction`, as far as the limit along which `marker` looks.
void ZombieDestinationLimit::Sweep(Vec3 direction, float step, const engine::SceneObject& marker) {
    for (float turned = 0; turned < 360; turned += kDegreesBetweenPlaces) {
        direction = Rotation::Euler(0, step, 0) * direction;
        if (engine::Angle(direction, marker.Forward()) < kDegreesBetweenPlaces) return;
        AddGround(direction);
    }
}

// Looks for walls along the player's left and right limit, in several directions from nearly level to steep.
std::vector<Vec3> ZombieDestinationLimit::FindWalls(float range) const {
    std::vector<Vec3> places;
    if (std::ssize(Navigation::AgentTypes()) <= kWallAgentType) return places;  // there are no climbers
    const engine::NavigationFilter walls{kWallAgentType, engine::AreaMask::Named("Wall")};
    for (const auto& marker : {Trans01, Trans02})
        for (float pitch = 5; pitch <= 55; pitch += 5) {  // degrees
            const Vec3 direction = (marker->Turn() * Rotation::Euler(-pitch, 0, 0)).Forward();
            const auto hit = engine::Physics::Raycast(Position(), direction, range);
            if (!hit) continue;
            constexpr float kFarthestWall = 0.1f;  // metres from the hit to a wall on which enemies can climb
            const auto place = Navigation::Nearest(hit->point, kFarthestWall, walls);
            if (place) places.push_back(*place);
        }
    return places;
}

Vec3 ZombieDestinationLimit::ShuffledDestination() const {
    if (ListPossibleDes.empty()) return Position();
    return ListPossibleDes[engine::Random::Range(0, static_cast<int>(ListPossibleDes.size()))];
}

Vec3 ZombieDestinationLimit::ShuffledBeetleDestination(const engine::NavigationAgent& agent) const {
    return Reachable(ListBeetlePossibleDes, agent);
}
Vec3 ZombieDestinationLimit::ShuffledGeckoDestination(const engine::NavigationAgent& agent) const {
    return Reachable(ListGeckoPossibleDes, agent);
}

// Tries the places in a random order.
Vec3 ZombieDestinationLimit::Reachable(std::vector<Vec3> places, const engine::NavigationAgent& agent) const {
    while (!places.empty()) {
        const auto place = places.begin() + engine::Random::Range(0, static_cast<int>(places.size()));
        if (Navigation::Path(agent.Position(), *place, {agent.Type(), agent.Areas()}).IsComplete())
            return *place;
        places.erase(place);
    }
    return ShuffledDestination();
}

float ZombieDestinationLimit::GetPathLength(const engine::NavigationPath& path) { return path.Length(); }

}  // namespace Orvale
