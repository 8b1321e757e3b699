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

// Meshes with the same material. They can be merged into one mesh, which is quicker to draw.
struct MeshGroup {
    std::string materialName;
    engine::Colour color, colorEnd;
    std::vector<engine::Ref<engine::Model>> meshes;
    std::vector<engine::Ref<engine::SceneObject>> transforms;  // the object of each mesh, in the same order
};

// Merges a MeshGroup and shows the result.
class MeshGroupRenderer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The material's colours for the start and for the end of a vine.
    static constexpr auto COLOR = "_Color", COLOREND = "_ColorEnd";

    // An object can have only one mesh here. A second call for the same object replaces the mesh.
    void add(engine::SceneObject& transform, engine::Ref<engine::Model> mesh, engine::Material& material);
    void Forget(const engine::SceneObject& transform);  // removes the object's mesh from the group
    void combineAndRender();                            // shows all meshes as one, and destroys their objects

    MeshGroup meshGroup;

private:
    engine::Ref<engine::Material> lastAddedMaterial;
};

// Knows all vines that have reached their full length, grouped by material, so that combineAll can merge
// them. The game itself never calls combineAll.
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
