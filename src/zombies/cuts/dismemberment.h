#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/render/solids.h"
#include "zombies/cuts/cut_plan.h"

namespace Orvale {

class BonePart;
class DetachedPart;
class FastCollider;
class ZombiePartDetectOnHit;

struct HowToCut {
    bool dropFullGroup = false;  // the whole limb falls off, and not only what is beyond the hit
    bool useCutBody = false;     // a hit on the trunk cuts the body in two at the waist, else the body bursts
    // A body that bursts leaves pieces. Otherwise it does so only in two of three cases.
    bool forceSpawnDismemberPart = false;
    bool hasForce = true;  // a limb is thrown away, else it only falls
};

// Cuts parts off an enemy's body. A part disappears from the mesh and falls as a DetachedPart. At the wound,
// a stump (BonePart) and a gush of blood appear. The enemy decides when this happens (zombie_base_limbs.cpp),
// and a CutPlan says where a body can be cut. All enemies of a kind share one model until the first cut,
// which makes a copy.
class Dismemberment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    // A part that can be cut off: one for each record of the plan.
    struct PartData {
        const CutPlan::Record* plan = nullptr;
        engine::Ref<FastCollider> collider;    // the part's hit shape
        engine::Ref<BonePart> bone;            // the stump at its wound, or null
        engine::Ref<engine::SceneObject> eff;  // the blood at its wound, or null
        engine::Subscription effEnd;           // ends the blood
        bool isDismembered = false;
    };

    void OnStartAction();                                  // begins a new life with a whole body
    void Reset();                                          // makes the body whole
    bool CanCut(const ZombiePartDetectOnHit& part) const;  // whether the plan has a cut at this part
    // DismemberPart cuts a part off, as bullets do. ExplodePart lets the whole limb burst, as explosions do,
    // and leaves pieces if `hasSpawnPart` is true. The shot came from `fromPoint`. `zombieId` is the enemy's
    // kind.
    void DismemberPart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 fromPoint, Vec3 hitPoint,
                       const HowToCut& how);
    void ExplodePart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 hitPoint, bool hasSpawnPart);
    void SetDissolve(float value);  // for the stumps; from 1, whole, to 0, invisible
    void EnableChestCollider();     // lets the ribs of a body that has burst lie on the ground

    // ---- Holes through the chest. The older names call them decals, and their list a texture.
    void InitDecalProjector();  // prepares the body for holes
    // Whether InitDecalProjector has prepared the body.
    bool CanUseDecalProjector() const { return _renderTexture != nullptr; }
    const std::shared_ptr<engine::HoleMask>& GetRenderTexture() const { return _renderTexture; }
    void ShowChestBone();  // the ribs, which are visible in the hole

    std::vector<PartData> partData;
    // The solids that are cut, and those in which holes are made. If the template names none, both are the
    // solids on this object.
    engine::Ref<engine::Solids> skinnedMeshRenderer, bodySkinnedMeshRenderer;
    // The arms and the head. They shrink to nothing while the place of a hole is looked for, so that a shot
    // meets the chest behind them.
    std::vector<engine::Ref<engine::SceneObject>> ScaleTo0WhenCheckDecal;
    std::function<void(Vec3)> ExplodePartCallback;  // called when a part bursts and leaves no piece
    std::function<void(DetachedPart&)> DismemberPartCallback;  // called for each piece

private:
    using Indices = std::vector<std::size_t>;  // of `partData`
    // What is left of a part: a piece and a gush of blood (Cut), only a piece (Burst) or only a gush (Gone).
    // The trunk differs from this, see DismemberParts.
    enum class Outcome { Cut, Burst, Gone };
    // One call of DismemberPart or ExplodePart.
    struct Job {
        int zombieId;
        bool forceSpawnPart = false;                         // see HowToCut::forceSpawnDismemberPart
        std::vector<engine::Ref<DetachedPart>> pieces = {};  // the pieces that this call has made
    };
    struct Wound {
        Vec3 position, forward;  // the blood gushes forwards
        float size;              // the radius in metres
    };

    void OnCreate() override;
    void CheckCreateMesh();  // makes the copy of the model that can be cut
    const CutPlan::Cut& CutAt(std::size_t index) const { return plan->CutsOf(*meshDefault)[index]; }
    int GroupOf(std::size_t index) const { return partData[index].plan->groupIndex; }
    const std::string& BoneNameOf(std::size_t index) const { return partData[index].plan->boneName; }
    // Parts that can still be cut off: those that `isWanted` chooses, or those at one hit shape.
    Indices WholeParts(const std::function<bool(std::size_t)>& isWanted) const;
    Indices WholePartsOn(const ZombiePartDetectOnHit& part) const;
    std::vector<Indices> ByGroup(const Indices& indices) const;
    bool IsLastOfGroup(std::size_t index) const;  // the innermost part of its limb
    PartData* Chest();                            // null if the body has none

    void DismemberHandOrLegOrHeadPart(Job& job, std::size_t hit, bool dropFullGroup, bool isHead);
    void PushAwayFromChest(const Job& job, Vec3 fromPoint, Vec3 hitPoint);
    void DismemberSpinePart(Job& job);             // the body bursts above the legs
    void DismemberSpineAndLegPart(Vec3 hitPoint);  // cuts the body in two at the waist
    void DismemberBodyAndLeg(const Indices& upper, const Indices& below, Vec3 direction);
    static void Scatter(const Job& job, Vec3 hitPoint);

    void DismemberParts(Job& job, const Indices& group, Outcome outcome);       // makes a piece for each part
    void DismemberPartsGroup(Job& job, const Indices& group, Outcome outcome);  // a single piece
    void Dismember(Job& job, const Indices& parts, bool hasBlood, bool hasPiece);
    void CutOut(engine::Mesh& mesh, std::size_t index) const;  // removes the part from the mesh
    Wound WoundAt(std::size_t index, const engine::Mesh& posed) const;
    engine::Ref<DetachedPart> TakePiece(const std::string& key, std::size_t index, const engine::Mesh& posed,
                                        const Wound& wound);

    void PlayGush(PartData& part, const Wound& wound);
    static void EndGush(PartData& part);
    void ShowStumps(std::size_t index);
    void CreateBone(PartData& part);  // makes its stump, at most once in a life
    static void RemoveBone(PartData& part);
    void RetireBefore(std::size_t index);  // ends the blood and stumps farther out on the limb

    engine::Ref<CutPlan> plan;                  // Zombies/Cuts/Upright, unless the template names another
    engine::Ref<engine::Material> matDissolve;  // for the pieces; null for the body's material
    engine::Ref<engine::SceneObject> ChestBoneTransform;  // where the ribs are when a hole shows them
    int eyeType = -1;                                     // see BoneSkullPart::InitEyes

    // The model that all enemies of the kind share, and the copy that is cut. Null before the first cut.
    engine::Ref<engine::Model> meshDefault, mesh;
    std::set<std::string> bonesPart;  // names of stumps that can't appear any more in this life
    std::shared_ptr<engine::HoleMask> _renderTexture;  // the holes in the body; null before the first one
};

}  // namespace Orvale
