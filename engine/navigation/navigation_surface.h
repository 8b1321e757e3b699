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

// Makes the navigation mesh for one type of agent when the scene starts. The mesh comes from the scene's
// colliders, except triggers and things that move: those with a RigidBody, and the agents themselves. While
// the surface is switched off, its agents have no ground.
class NavigationSurface final : public Component {
    DESCRIBED(Component)
public:
    NavigationSurface();
    ~NavigationSurface() override;

    AgentTypeId Type() const { return agentType; }
    // Makes a new mesh from the colliders as they are now. The work is done in a thread of its own. The first
    // use of the mesh waits until it is ready.
    void Bake();

private:
    friend class NavigationMesh;  // NavigationMesh::Of calls Mesh

    void OnEnable() override;
    void OnSceneStart() override { Bake(); }
    void OnDisable() override;
    // Adds the collider to the solids if the mesh has to take it into account.
    void AddSolid(const Collider& collider, std::vector<GroundSolid>& solids) const;
    void TakeBaked();        // waits for the thread that Bake has started, and takes over its mesh
    NavigationMesh* Mesh();  // the mesh with the present links and obstacles; null if there is no ground

    AgentTypeId agentType;
    LayerMask ground;                         // layers with things that agents can walk on; by default all
    LayerMask obstacles = LayerMask::None();  // layers with things that nobody can walk on

    struct Baked;
    std::future<std::shared_ptr<Baked>> baking;  // valid from Bake until the mesh is used
    std::unique_ptr<NavigationMesh> mesh;        // null if there is no ground
    bool isBaked = false;                        // whether Bake has been called
    // The values of NavigationLink::Changes and NavigationObstacle::Changes for which the mesh is up to date.
    std::uint64_t linkChanges = 0, obstacleChanges = 0;
    // For each of these obstacles, the mesh has a patch with the same index: ground that can be closed.
    std::vector<Ref<NavigationObstacle>> switchable;
};

// Names the area to which the colliders of this object and of all objects below it belong.
class NavigationArea final : public Component {
    DESCRIBED(Component)
public:
    int Area() const { return Navigation::AreaNamed(area); }

private:
    std::string area;
};

}  // namespace engine
