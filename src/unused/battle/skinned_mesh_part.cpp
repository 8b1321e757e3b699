/*
 * Binds a mesh to a figure's bones by looking up each bone name beneath a root.
 */
#include "unused/battle/skinned_mesh_part.h"

#include "engine/render/solids.h"
#include "game/helpers/utils.h"

namespace Orvale {

DESCRIBE(SkinnedMeshPart, bonesName, autoMapBones)

void SkinnedMeshPart::OnSceneStart() {
    if (autoMapBones) MapMeshToParentBones(Object().Parent());
}

void SkinnedMeshPart::MapMeshToParentBones(const engine::SceneObject* root) {
    const auto mesh = Get<engine::Solids>();
    // If one of these is missing, the mesh keeps the bones it has.
    if (!mesh || bonesName.empty() || !root) return;
    // This object takes index 0, so the bone for bonesName[i] ends up at i + 1.
    std::vector<engine::Ref<engine::SceneObject>> bones{&Object()};  // of solids without a bone
    for (const std::string& name : bonesName) bones.push_back(Utils::FindChildByName(root, name));
    mesh->SetBones(std::move(bones));
}

}  // namespace Orvale
