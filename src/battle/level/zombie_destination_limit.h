#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class NavigationAgent;
struct NavigationPath;
}  // namespace engine

namespace Orvale {

// The places from which enemies attack the player. They are on a circle around him, and only in directions in
// which he can look. Enemies that climb (beetle and gecko) have places on walls.
class ZombieDestinationLimit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kBeetleRange = 2, kGeckoRange = 4;  // metres from which these enemies attack

    static const engine::Ref<ZombieDestinationLimit>& Instance();

    // Puts the circle around the player (`hero`) and works its places out.
    // `minimum` and `maximum` are the yaws between which the player can look. `forceHeroPosition` is for a
    // player who walks: his own position is then the only place. With `useGivenYaw` the circle faces `yaw`,
    // else it faces as the player does.
    void SetData(engine::SceneObject& hero, float minimum, float maximum, bool forceHeroPosition,
                 bool useGivenYaw = false, float yaw = 0);
    void CaculatePos();  // fills the lists of places
    void Hide();         // switches the markers of the limits off; the places stay

    engine::Vec3 ShuffledDestination() const;  // a random place on the ground
    // A random place on a wall that the agent can reach. If there is none, a place on the ground.
    engine::Vec3 ShuffledBeetleDestination(const engine::NavigationAgent& agent) const;
    engine::Vec3 ShuffledGeckoDestination(const engine::NavigationAgent& agent) const;
    static float GetPathLength(const engine::NavigationPath& path);

    // The places on the ground, and those on walls for beetles and for geckos.
    std::vector<engine::Vec3> ListPossibleDes, ListBeetlePossibleDes, ListGeckoPossibleDes;
    float Radius = 1;  // metres from the player to the places on the ground
    float Limit = 0;   // degrees between the player's left and right limit

private:
    void OnCreate() override;
    void AddGround(engine::Vec3 direction);  // adds the place in this direction if there is ground
    void Sweep(engine::Vec3 direction, float step, const engine::SceneObject& marker);
    std::vector<engine::Vec3> FindWalls(float range) const;
    engine::Vec3 Reachable(std::vector<engine::Vec3> places, const engine::NavigationAgent& agent) const;

    engine::Ref<engine::SceneObject> Dummy;             // behind the player
    engine::Ref<engine::SceneObject> Trans01, Trans02;  // look along the player's left and right limit
};

}  // namespace Orvale
