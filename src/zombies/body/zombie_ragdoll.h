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

// The ragdoll of a classic enemy. When he falls, Create adds rigid bodies, colliders and joints to his bones,
// and Cleanup removes them again. Newer kinds of enemies don't need this class: their templates contain the
// ragdoll.
class ZombieRagdoll {
public:
    struct BoneInfo {
        std::string name;
        engine::Ref<engine::SceneObject> anchor;  // the bone in the figure
        BoneInfo* parent = nullptr;
        engine::Vec3 axis;                                 // the bone twists about this axis of the figure
        float minLimit = 0, maxLimit = 0, swingLimit = 0;  // degrees: its twist, and its swing
        float radiusScale = 0;                             // radius / length of its capsule; 0 for no capsule
        float density = 0;                                 // the bone's mass, compared with the other bones
        std::vector<BoneInfo*> children = {};
        engine::Ref<engine::RigidBody> body = {};  // absent if another entry has added the body of this bone
    };

    // Gives nullptr and logs an error if the figure lacks one of the bones.
    static std::shared_ptr<ZombieRagdoll> Create(ZombieBase& owner, RagdollBoneType boneType);
    void Cleanup();

    // Lets the bones fall freely and pushes the body.
    void ApplyRagdollEffect(const RagdollEffect& effect);
    void BalanceGraviy(float gr);  // leaves only the share `gr` of gravity for one physics step
    void FreezeRagdoll();          // holds the bones where they are
    void RemoveForce();            // stops the root bone at once
    bool IsMoving() const;         // faster than 0.3 metres a second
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
    std::deque<BoneInfo> bones;  // a deque, because its entries point to each other
    engine::Ref<engine::RigidBody> rootRig;
    std::vector<engine::Ref<engine::Component>> added;  // what Cleanup has to remove
};

}  // namespace Orvale
