#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"
#include "zombies/body/ragdoll_effect.h"

namespace engine {
class LimbJoint;
class RigidBody;
}  // namespace engine

namespace Orvale {

class ZombieBase;

// The bodies, forms and joints that are put on a classic enemy's bones when it falls, and taken off again.
// The newer kinds have theirs in their templates.
class ZombieRagdoll {
public:
    struct BoneInfo {
        std::string name;
        engine::Ref<engine::SceneObject> anchor;
        BoneInfo* parent = nullptr;
        engine::Vec3 axis;  // of its twist, in the figure's directions
        float minLimit = 0, maxLimit = 0, swingLimit = 0;
        float radiusScale = 0;  // of its capsule's length; 0 for none
        float density = 0;
        std::vector<BoneInfo*> children = {};
        engine::Ref<engine::RigidBody> body = {};
    };

    // None, and an error in the log, for a figure that lacks one of the bones.
    static std::shared_ptr<ZombieRagdoll> Create(ZombieBase& owner, RagdollBoneType boneType);
    void Cleanup();

    void ApplyRagdollEffect(const RagdollEffect& effect);
    void BalanceGraviy(float gr);  // for one physics step only so much of gravity pulls
    void FreezeRagdoll();
    void RemoveForce();
    bool IsMoving() const;
    void SetCollidersEnabled(bool enabled);
    BoneInfo* FindBone(std::string_view name);

private:
    using Bone = engine::Ref<engine::SceneObject>;
    struct Pair {
        Bone left, right;
    };

    void PrepareBiped(const ZombieBase& owner, RagdollBoneType boneType);
    void PrepareWinged(const ZombieBase& owner, RagdollBoneType boneType);
    void AddJoint(BoneInfo bone, std::string_view parent);
    void AddMirroredJoint(const BoneInfo& both, const Pair& anchors, const std::string& parent);
    template <class T>
    T& AddTo(engine::SceneObject& bone);

    void BuildCapsules();
    void AddBreastColliders();
    void AddHeadCollider(float size);
    void BuildBodies();
    void BuildJoints();

    Bone root, middleSpine, head;
    Pair hips, arms;
    std::deque<BoneInfo> bones;
    engine::Ref<engine::RigidBody> rootRig;
    std::vector<engine::Ref<engine::Component>> added;
};

}  // namespace Orvale
