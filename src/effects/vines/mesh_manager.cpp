#include "effects/vines/mesh_manager.h"

#include "engine/core/log.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MeshGroupRenderer)

namespace {

// Adds the triangles of `part` to `whole`. `place` turns places in `part` into those in `whole`.
void Append(Mesh& whole, const Mesh& part, const Matrix& place) {
    const auto first = static_cast<std::uint32_t>(whole.vertices.size());
    for (std::uint32_t corner = 0; corner < part.vertices.size(); ++corner) {
        whole.vertices.push_back(part.vertices[corner]);
        whole.vertices.back().position = place.Point(part.vertices[corner].position);
        whole.SetNormal(first + corner, place.Direction(part.Normal(corner)));
    }
    for (const std::uint32_t corner : part.triangles) whole.triangles.push_back(first + corner);
}

}  // namespace

void MeshGroupRenderer::add(SceneObject& transform, Ref<Model> mesh, Material& material) {
    Forget(transform);
    if (!lastAddedMaterial)
        meshGroup = {material.Path(), material.Colour(COLOR), material.Colour(COLOREND), {}, {}};
    meshGroup.meshes.push_back(std::move(mesh));
    meshGroup.transforms.push_back(&transform);
    lastAddedMaterial = &material;
}

void MeshGroupRenderer::Forget(const SceneObject& transform) {
    auto& [name, color, colorEnd, meshes, transforms] = meshGroup;
    const auto known = std::ranges::find(transforms, &transform, &Ref<SceneObject>::Get);
    if (known == transforms.end()) return;
    meshes.erase(meshes.begin() + (known - transforms.begin()));
    transforms.erase(known);
}

void MeshGroupRenderer::combineAndRender() {
    if (!lastAddedMaterial) return;
    Mesh whole;
    for (std::size_t i = 0; i < meshGroup.meshes.size(); ++i) {
        const Matrix place = Object().ToWorldMatrix().Inverse() * meshGroup.transforms[i]->ToWorldMatrix();
        Append(whole, meshGroup.meshes[i]->InRegions(), place);
    }
    const Ref<Solids> solids = Object().GetOrAdd<Solids>();
    solids->SetModel(Assets::Make<Model>()->RigidWith(std::move(whole)));
    solids->SetMaterial(lastAddedMaterial);
    for (const Ref<SceneObject>& branch : std::exchange(meshGroup.transforms, {})) branch->Destroy();
    meshGroup.meshes.clear();
}

MeshManager::~MeshManager() = default;

void MeshManager::addMesh(SceneObject& transform, Ref<Model> mesh, Material& material) {
    if (!meshParent) meshParent = SceneObject::Create("meshParent");
    Ref<MeshGroupRenderer>& group = meshGroupRenderers[material.Path()];
    if (!group) {
        log::Info("new object:" + material.Path());
        group =
            SceneObject::Create("meshGroup - " + material.Path(), meshParent.Get())->Add<MeshGroupRenderer>();
    }
    group->add(transform, std::move(mesh), material);
}

void MeshManager::Forget(const SceneObject& transform) {
    for (const auto& [name, group] : meshGroupRenderers)
        if (group) group->Forget(transform);
}

void MeshManager::combineAll() {
    for (const auto& [name, group] : meshGroupRenderers)
        if (group) group->combineAndRender();
    meshGroupRenderers.clear();
}

}  // namespace Orvale
