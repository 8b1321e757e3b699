#pragma once

#include <string>
#include <vector>

#include "engine/render/solids.h"

namespace Orvale {

enum class ModelStatus : int;

// Which of seven regions a classic body keeps.
struct charactorPart {
    bool Head = true, Body = true, RightHand = true, LeftHand = true, RightFoot = true, LeftFoot = true,
         Belly = true;
    bool cache = false;  // it is built in advance
};

struct ZombieMeshPartConfig {
    static charactorPart MechanicMeshPart(ModelStatus status);
};

// On the whole body of a classic enemy: builds its siblings, the bodies without some limbs. Its object's name
// has "0000" where theirs have the number of their status.
class MeshDynamicCutting : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto kUnused = "_Unused";

    void GenerateMeshes(bool hasBelly);  // those that are built in advance; it retires itself
    engine::Ref<engine::SceneObject> GenerateMissingMesh(ModelStatus index, bool hasBelly);

    // Of an upright figure's model: true for the regions that are kept.
    static std::vector<bool> initThisPart(const engine::Model& model, const charactorPart& kept,
                                          bool hasBelly);

private:
    engine::Ref<engine::Solids> s;              // none: its object's
    engine::Ref<engine::Material> MatCharator;  // none: that of `s`
    std::string OrigenalName;                   // none: its object's
};

}  // namespace Orvale
