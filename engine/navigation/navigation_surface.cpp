#include "engine/navigation/navigation_surface.h"

#include <algorithm>

#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/navigation/navigation_mesh.h"
#include "engine/navigation/navigation_obstacle.h"
#include "engine/navigation/navigation_wall.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene.h"

namespace engine {

DESCRIBE(NavigationSurface, agentType, ground, obstacles)
DESCRIBE(NavigationArea, area)
DESCRIBE(NavigationWall, agentType, size)

namespace {
PerRun<std::vector<NavigationSurface*>> activeSurfaces;
}

// The result of the thread that Bake starts.
struct NavigationSurface::Baked {
    Ground ground;
    Unfolding unfolding;  // the walls on which agents can walk; the mesh contains them as flat ground
};

NavigationSurface::NavigationSurface() = default;
NavigationSurface::~NavigationSurface() = default;

void NavigationSurface::OnEnable() { activeSurfaces->push_back(this); }
void NavigationSurface::OnDisable() { std::erase(*activeSurfaces, this); }

// This function of NavigationMesh is defined here, because it needs the list of surfaces.
NavigationMesh* NavigationMesh::Of(AgentTypeId type) {
    for (NavigationSurface* surface : *activeSurfaces) {
        if (surface->agentType != type) continue;
        NavigationMesh* mesh = surface->Mesh();
        if (mesh) return mesh;
    }
    return nullptr;
}

void NavigationSurface::Bake() {
    isBaked = true;
    mesh.reset();
    std::vector<GroundSolid> solids;
    for (const Ref<Collider>& collider : FindAll<Collider>())
        Contain(collider.Get(), [&] { AddSolid(*collider, solids); });  // logs an error, and goes on
    switchable = FindAll<NavigationObstacle>(/*withInactive=*/true);
    if (switchable.size() > GroundPatch::kMost) throw Error("the scene has too many navigation obstacles");
    std::vector<GroundPatch> patches;
    for (const auto& obstacle : switchable)
        patches.push_back({obstacle->Object().ToWorld(obstacle->centre),
                           obstacle->size * obstacle->Object().Scale(), obstacle->Object().Angles().y});
    std::vector<Unfolding::Wall> walls;
    for (const Ref<NavigationWall>& wall : FindAll<NavigationWall>())
        if (wall->agentType == agentType) walls.push_back({wall->Position(), wall->Turn(), wall->size});
    Unfolding unfolding(std::move(walls), *agentType, solids);
    const auto bake = [type = *agentType, solids = std::move(solids), patches = std::move(patches),
                       unfolding = std::move(unfolding)] {
        return std::make_shared<Baked>(Baked{Ground::Bake(type, solids, patches), unfolding});
    };
    baking = std::async(std::launch::async, bake);
}

void NavigationSurface::TakeBaked() {
    const std::shared_ptr<Baked> baked = baking.get();
    if (baked->ground.IsEmpty()) return log::Warning(Describe(this) + ": there is no ground to walk on");
    mesh = std::make_unique<NavigationMesh>(std::move(baked->ground), std::move(baked->unfolding));
    // The new mesh knows no links and no closed obstacles yet. Mesh() adds them.
    linkChanges = 0;
    obstacleChanges = 0;
}

void NavigationSurface::AddSolid(const Collider& collider, std::vector<GroundSolid>& solids) const {
    const SceneObject& object = collider.Object();
    const bool isObstacle = obstacles.Contains(object.Layer());
    if (!isObstacle && !ground.Contains(object.Layer())) return;
    if (!collider.IsActive() || collider.IsTrigger() || collider.Body()) return;
    if (object.GetAbove<NavigationAgent>()) return;
    const Ref<NavigationArea> area = object.GetAbove<NavigationArea>();
    const bool isMesh = collider.IsA(MeshCollider::DescribedType());
    const bool isConvex = !isMesh || static_cast<const MeshCollider&>(collider).IsConvex();
    // Area 0 is usual ground. The inside of a filled solid is closed to agents. Shapes that aren't convex are
    // not filled, so that a gateway, for example, stays open.
    solids.push_back({.triangles = collider.Triangles(),
                      .area = isObstacle ? GroundSolid::kObstacle
                              : area     ? area->Area()
                                         : 0,
                      .isFilled = isConvex});
}

NavigationMesh* NavigationSurface::Mesh() {
    if (!isBaked) Bake();  // the mesh is needed before this component's OnSceneStart
    if (baking.valid()) TakeBaked();
    if (mesh && linkChanges != NavigationLink::Changes()) {
        linkChanges = NavigationLink::Changes();
        std::vector<Ref<NavigationLink>> links = FindAll<NavigationLink>();
        std::erase_if(links,
                      [&](const auto& link) { return !link->IsActive() || link->Type() != agentType; });
        mesh->Connect(std::move(links));
    }
    if (mesh && obstacleChanges != NavigationObstacle::Changes()) {
        obstacleChanges = NavigationObstacle::Changes();
        for (std::size_t i = 0; i < switchable.size(); ++i)
            mesh->SetPatchClosed(i, switchable[i] && switchable[i]->Blocks());
    }
    return mesh.get();
}

}  // namespace engine
