#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class NavigationAgent;
struct NavigationPath;
}  // namespace engine

namespace Orvale {

// The places from which enemies attack: on a circle around the player, and only where he can turn to.
class ZombieDestinationLimit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kBeetleRange = 2, kGeckoRange = 4;  // from which they attack

    static const engine::Ref<ZombieDestinationLimit>& Instance();

    // With `forceHeroPosition`, while he walks, he himself is the only place.
    void SetData(engine::SceneObject& hero, float minimum, float maximum, bool forceHeroPosition,
                 bool useGivenYaw = false, float yaw = 0);
    void CaculatePos();
    void Hide();

    engine::Vec3 ShuffledDestination() const;
    // On a wall, where this agent has a way to; else on the ground.
    engine::Vec3 ShuffledBeetleDestination(const engine::NavigationAgent& agent) const;
    engine::Vec3 ShuffledGeckoDestination(const engine::NavigationAgent& agent) const;
    static float GetPathLength(const engine::NavigationPath& path);

    std::vector<engine::Vec3> ListPossibleDes, ListBeetlePossibleDes, ListGeckoPossibleDes;
    float Radius = 1;
    float Limit = 0;  // degrees between his left and right limit

private:
    void OnCreate() override;
    void AddGround(engine::Vec3 direction);
    void Sweep(engine::Vec3 direction, float step, const engine::SceneObject& marker);
    std::vector<engine::Vec3> FindWalls(float range) const;
    engine::Vec3 Reachable(std::vector<engine::Vec3> places, const engine::NavigationAgent& agent) const;

    engine::Ref<engine::SceneObject> Dummy;             // behind the player
    engine::Ref<engine::SceneObject> Trans01, Trans02;  // look along his left and right limit
};

}  // namespace Orvale
