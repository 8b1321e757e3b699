#pragma once

#include <string>
#include <vector>

#include "engine/render/solids.h"

namespace Orvale {

enum class ModelStatus : int;

// Which of its seven parts a classic enemy's body still has.
struct charactorPart {
    bool Head = true, Body = true, RightHand = true, LeftHand = true, RightFoot = true, LeftFoot = true,
         Belly = true;
    bool cache = false;  // whether this body is made before the battle, and not when it is first needed
};

struct ZombieMeshPartConfig {
    static charactorPart MechanicMeshPart(ModelStatus status);  // the parts that a body with this status has
};

// Classic enemies have a separate body for each ModelStatus, for example one without the left leg. This
// component is on the whole body, and makes the others as its siblings. The name of the whole body contains
// "0000". The names of the others have the number of their status there.
class MeshDynamicCutting : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // GenerateMeshes adds this to the name of the whole body and hides it. A copy with the status Full
    // takes its place.
    static constexpr auto kUnused = "_Unused";

    // `hasBelly`: the belly and the hips are a part of their own, else they belong to the trunk.
    void GenerateMeshes(bool hasBelly);  // makes the bodies that most battles need
    engine::Ref<engine::SceneObject> GenerateMissingMesh(ModelStatus index, bool hasBelly);  // makes one body

    // For each region of an upright figure's model, whether a body with the parts `kept` has it.
    static std::vector<bool> initThisPart(const engine::Model& model, const charactorPart& kept,
                                          bool hasBelly);

private:
    // If the template doesn't set these, they are taken from the component's object.
    engine::Ref<engine::Solids> s;              // the whole body
    engine::Ref<engine::Material> MatCharator;  // the material of all bodies
    std::string OrigenalName;                   // the name with "0000"
};

}  // namespace Orvale
