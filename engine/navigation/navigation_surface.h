#pragma once

#include <future>
#include <memory>

#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"
#include "engine/scene/layers.h"

namespace engine {

class Collider;
class NavigationMesh;
class NavigationObstacle;
struct GroundSolid;

// Makes the mesh of one type of agent from the scene's colliders when the scene starts. Triggers and whatever
// has a RigidBody or walks itself don't count. While it is off, its agents have no ground.
class NavigationSurface final : public Component {
    DESCRIBED(Component)
public:
    NavigationSurface();
    ~NavigationSurface() override;

    AgentTypeId Type() const { return agentType; }
    // Makes the mesh anew, from the colliders that there are now. A thread of its own does that, and the
    // first use of the mesh waits for it.
    void Bake();

private:
    friend class NavigationMesh;

    void OnEnable() override;
    void OnSceneStart() override { Bake(); }
    void OnDisable() override;
    void AddSolid(const Collider& collider, std::vector<GroundSolid>& solids) const;
    void TakeBaked();
    NavigationMesh* Mesh();

    AgentTypeId agentType;
    LayerMask ground;                         // what can be walked on
    LayerMask obstacles = LayerMask::None();  // what is only in the way, also its top

    struct Baked;
    std::future<std::shared_ptr<Baked>> baking;
    std::unique_ptr<NavigationMesh> mesh;
    bool isBaked = false;
    std::uint64_t linkChanges = 0, obstacleChanges = 0;
    std::vector<Ref<NavigationObstacle>> switchable;
};

// What the colliders here and below are made of, for those who walk only in some areas.
class NavigationArea final : public Component {
    DESCRIBED(Component)
public:
    int Area() const { return Navigation::AreaNamed(area); }

private:
    std::string area;
};

}  // namespace engine
