#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/math/colour.h"
#include "engine/render/model.h"
#include "engine/scene/component.h"

namespace engine {
class Material;
}

namespace Orvale {

// Meshes of one material, which can become one.
struct MeshGroup {
    std::string materialName;
    engine::Colour color, colorEnd;
    std::vector<engine::Ref<engine::Model>> meshes;
    std::vector<engine::Ref<engine::SceneObject>> transforms;  // of each mesh
};

class MeshGroupRenderer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto COLOR = "_Color", COLOREND = "_ColorEnd";

    // An object has one mesh; further calls only renew it.
    void add(engine::SceneObject& transform, engine::Ref<engine::Model> mesh, engine::Material& material);
    void Forget(const engine::SceneObject& transform);
    void combineAndRender();  // shows them as one, and destroys their objects

    MeshGroup meshGroup;

private:
    engine::Ref<engine::Material> lastAddedMaterial;
};

// Keeps the vines that have grown, by material, so that they can be merged.
class MeshManager : public Singleton<MeshManager> {
public:
    ~MeshManager();
    void addMesh(engine::SceneObject& transform, engine::Ref<engine::Model> mesh, engine::Material& material);
    void Forget(const engine::SceneObject& transform);
    void combineAll();

    std::map<std::string, engine::Ref<MeshGroupRenderer>> meshGroupRenderers;  // by their material's name

private:
    engine::Ref<engine::SceneObject> meshParent;
};

}  // namespace Orvale
