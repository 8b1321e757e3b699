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
    bool dropFullGroup = false;  // all that is left of the limb
    bool useCutBody = false;     // in two at the waist, where a body would burst
    bool forceSpawnDismemberPart = false;
    bool hasForce = true;  // the piece of a limb is pushed
};

// Takes parts off a body: cuts them out of its mesh, throws them as pieces, and leaves a stump and a gush of
// blood. The enemy decides when. A whole body shows the model that its kind shares; the first cut makes a
// copy.
class Dismemberment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    struct PartData {
        const CutPlan::Record* plan = nullptr;
        engine::Ref<FastCollider> collider;
        engine::Ref<BonePart> bone;
        engine::Ref<engine::SceneObject> eff;
        engine::Subscription effEnd;
        bool isDismembered = false;
    };

    void OnStartAction();
    void Reset();  // whole again
    bool CanCut(const ZombiePartDetectOnHit& part) const;
    void DismemberPart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 fromPoint, Vec3 hitPoint,
                       const HowToCut& how);
    void ExplodePart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 hitPoint, bool hasSpawnPart);
    void SetDissolve(float value);
    void EnableChestCollider();  // of the ribs of a body that has burst

    // ---- Holes that one can see through
    void InitDecalProjector();
    bool CanUseDecalProjector() const { return _renderTexture != nullptr; }
    const std::shared_ptr<engine::HoleMask>& GetRenderTexture() const { return _renderTexture; }
    void ShowChestBone();

    std::vector<PartData> partData;
    engine::Ref<engine::Solids> skinnedMeshRenderer, bodySkinnedMeshRenderer;  // both default to its object's
    std::vector<engine::Ref<engine::SceneObject>> ScaleTo0WhenCheckDecal;  // bones that no hole is made in
    std::function<void(Vec3)> ExplodePartCallback;                         // when no piece is left
    std::function<void(DetachedPart&)> DismemberPartCallback;

private:
    using Indices = std::vector<std::size_t>;
    enum class Outcome { Cut, Burst, Gone };  // a piece and a gush; a piece; a gush
    // One call of DismemberPart or ExplodePart.
    struct Job {
        int zombieId;
        bool forceSpawnPart = false;
        std::vector<engine::Ref<DetachedPart>> pieces = {};
    };
    struct Wound {
        Vec3 position, forward;
        float size;
    };

    void OnCreate() override;
    void CheckCreateMesh();
    const CutPlan::Cut& CutAt(std::size_t index) const { return plan->CutsOf(*meshDefault)[index]; }
    int GroupOf(std::size_t index) const { return partData[index].plan->groupIndex; }
    const std::string& BoneNameOf(std::size_t index) const { return partData[index].plan->boneName; }
    Indices WholeParts(const std::function<bool(std::size_t)>& isWanted) const;
    Indices WholePartsOn(const ZombiePartDetectOnHit& part) const;
    std::vector<Indices> ByGroup(const Indices& indices) const;
    bool IsLastOfGroup(std::size_t index) const;
    PartData* Chest();

    void DismemberHandOrLegOrHeadPart(Job& job, std::size_t hit, bool dropFullGroup, bool isHead);
    void PushAwayFromChest(const Job& job, Vec3 fromPoint, Vec3 hitPoint);
    void DismemberSpinePart(Job& job);
    void DismemberSpineAndLegPart(Vec3 hitPoint);
    void DismemberBodyAndLeg(const Indices& upper, const Indices& below, Vec3 direction);
    static void Scatter(const Job& job, Vec3 hitPoint);

    void DismemberParts(Job& job, const Indices& group, Outcome outcome);
    void DismemberPartsGroup(Job& job, const Indices& group, Outcome outcome);
    void Dismember(Job& job, const Indices& parts, bool hasBlood, bool hasPiece);
    void CutOut(engine::Mesh& mesh, std::size_t index) const;
    Wound WoundAt(std::size_t index, const engine::Mesh& posed) const;
    engine::Ref<DetachedPart> TakePiece(const std::string& key, std::size_t index, const engine::Mesh& posed,
                                        const Wound& wound);

    void PlayGush(PartData& part, const Wound& wound);
    static void EndGush(PartData& part);
    void ShowStumps(std::size_t index);
    void CreateBone(PartData& part);
    void RetireBefore(std::size_t index);

    engine::Ref<CutPlan> plan;                  // none: that of upright figures
    engine::Ref<engine::Material> matDissolve;  // of pieces; none: the body's
    engine::Ref<engine::SceneObject> ChestBoneTransform;
    int eyeType = -1;

    engine::Ref<engine::Model> meshDefault, mesh;  // from the first cut of a life
    std::set<std::string> bonesPart;               // names that get no stump any more
    std::shared_ptr<engine::HoleMask> _renderTexture;
};

}  // namespace Orvale
