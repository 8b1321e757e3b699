#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Clothes, or a part of a body: shown on the bones of the figure that wears it.
class SkinnedMeshPart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void MapMeshToParentBones(const engine::SceneObject* root);

    std::vector<std::string> bonesName;  // in the order in which the model first names them
    bool autoMapBones = false;           // to the parent, when the scene starts

private:
    void OnSceneStart() override;
};

}  // namespace Orvale
