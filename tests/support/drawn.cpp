#include "tests/support/drawn.h"

#include "engine/render/foreground.h"
#include "engine/scene/scene.h"
#include "terms/d_layer.h"

namespace Orvale::test {

using engine::SceneObject, engine::Vec3;

Drawn::Drawn() : Drawn(engine::FindAll<engine::Solids>()) {}
Drawn::Drawn(const SceneObject& top) : Drawn(top.GetAllBelow<engine::Solids>()) {}

Drawn::Drawn(const std::vector<engine::Ref<engine::Solids>>& all) {
    std::vector<int> triangles;
    for (const auto& solids : all) {
        // Models on a stage only show in menus, and those in the foreground are parts of the player, such as
        // his gun.
        const bool isOutsideWorld = solids->Stage() || solids->Object().GetAbove<engine::Foreground>();
        if (!solids->IsActive() || !solids->Shown() || isOutsideWorld) continue;
        const engine::Mesh mesh = solids->Posed();
        for (const std::uint32_t corner : mesh.triangles)
            triangles.push_back(static_cast<int>(corners.size() + corner));
        for (const auto& vertex : mesh.vertices) corners.push_back(vertex.position);
    }
    const auto object = SceneObject::Create("Drawn");
    object->SetLayer(engine::Index(DLayer::UILoading));  // nothing else looks at this layer
    surface = object->Add<engine::MeshCollider>();
    surface->SetMesh(corners, std::move(triangles));
}

Drawn::~Drawn() {
    if (surface) surface->Object().DestroyNow();
}

float Drawn::DistanceAlong(Vec3 from, Vec3 direction) const {
    const auto hit = surface->Raycast(from, direction);
    return hit ? hit->distance : engine::kInfinity;
}

}  // namespace Orvale::test
