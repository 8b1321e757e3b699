// Adds capsules and part detectors to the bones of an upright figure, for templates that don't contain them.
#include <algorithm>

#include "battle/fast_collider.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Vec3;

void FastCollider::AddColliderFast() {
    using enum BonePartName;
    if (!Get<ZombieBase>()) return;
    zombieRoot = Object();
    const Ref<SceneObject> root = ZombieBone::Find(Object(), Root);
    if (!root) return;
    constexpr bool kWithInactive = true;
    for (const auto& old : root->GetAllBelow<FastCollider>(kWithInactive)) old->DestroyNow();
    for (const auto& old : root->GetAllBelow<ZombiePartDetectOnHit>(kWithInactive)) old->DestroyNow();
    for (const auto& old : root->GetAllBelow<engine::BoxCollider>(kWithInactive)) old->DestroyNow();
    countNode = 0;

    const SceneObject& figure = Object();
    constexpr float kAlmostSphere = 0.0001f;  // metres between the ends of the head's capsule
    const float middleOfHead = -0.5f * GetFloatDistance(Head, HeadTop, figure);
    SetZombieDetectScript(AddColliderNodesP2P(Head, figure, radiusHead, kAlmostSphere, middleOfHead),
                          ZombiePart::Head, zombieRoot);

    // Half of the largest gap between two bones, and a little more, so that the capsules of the trunk
    // overlap.
    radiusBody = std::max({radiusBody, GetFloatDistance(Pelvis, AbdominalLowCenter, figure) / 2,
                           GetFloatDistance(AbdominalLowCenter, AbdominalCenter, figure) / 2,
                           GetFloatDistance(AbdominalCenter, BackCenter, figure) / 2}) +
                 0.01f;
    // Each bone of the trunk with the `addX` of its capsule. The upper back gets two capsules.
    constexpr std::pair<BonePartName, float> kTrunk[] = {{Pelvis, 0},
                                                         {AbdominalLowCenter, 0},
                                                         {AbdominalCenter, 0.01f},
                                                         {BackCenter, 0.01f},
                                                         {BackCenter, -0.1f}};
    constexpr float kWidthOfTrunk = 0.24f;  // metres between the ends of a capsule
    for (const auto& [bone, addX] : kTrunk)
        SetZombieDetectScript(AddColliderNodesP2P(bone, figure, radiusBody, kWidthOfTrunk, addX),
                              bone == BackCenter ? ZombiePart::BodyUpper : ZombiePart::BodyBelow, zombieRoot);

    // The limbs are in the order of the bits in ZombiePart, so that a shift leads to the next part.
    constexpr std::pair<BonePartName, BonePartName> kLimbs[] = {
        {UpperArmLeft, ForeArmLeft}, {ForeArmLeft, LeftHand}, {UpperArmRight, ForeArmRight},
        {ForeArmRight, RightHand},   {ThighLeft, KneeLeft},   {KneeLeft, AnkleLeft},
        {ThighRight, KneeRight},     {KneeRight, AnkleRight}};
    ZombiePart part = ZombiePart::LeftArmUpper;
    for (const auto& [from, to] : kLimbs) {
        SetZombieDetectScript(
            AddColliderNodesT2T(from, to, figure, part < ZombiePart::LeftLegUpper ? radiusArm : radiusLeg),
            part, zombieRoot);
        part = ZombiePart{engine::Index(part) << 1};
    }
}

Ref<SceneObject> FastCollider::AddNode(const Ref<SceneObject>& bone, Vec3 first, Vec3 last, float radius) {
    if (!bone) return {};
    FastColliderNode& node = bone->GetOrAdd<FastCollider>()->colliderNodes.emplace_back();
    node.Init("Node " + std::to_string(countNode), bone);
    ++countNode;
    node.firstPt = first;
    node.lastPt = last;
    node.radius = radius;
    return bone;
}

Ref<SceneObject> FastCollider::AddColliderNodesP2P(BonePartName middleTranName, const SceneObject& rootTran,
                                                   float radius, float distance, float addX) {
    return AddNode(ZombieBone::Find(rootTran, middleTranName), {distance / 2, -addX, 0},
                   {-distance / 2, -addX, 0}, radius);
}

Ref<SceneObject> FastCollider::AddColliderNodesT2T(BonePartName starBone, BonePartName endBone,
                                                   const SceneObject& rootTran, float radius) {
    const Ref<SceneObject> end = ZombieBone::Find(rootTran, endBone);
    return end ? AddNode(ZombieBone::Find(rootTran, starBone), {}, end->LocalPosition(), radius) : nullptr;
}

void FastCollider::SetZombieDetectScript(const Ref<SceneObject>& middle, ZombiePart part,
                                         const Ref<SceneObject>& root) const {
    if (!middle) return;
    const auto detector = middle->GetOrAdd<ZombiePartDetectOnHit>();
    if (part != ZombiePart::None) detector->part = isPart ? part : ZombiePart::BodyBelow;
    if (root) detector->zombieRoot = root;
}

float FastCollider::GetFloatDistance(BonePartName starBone, BonePartName endBone,
                                     const SceneObject& rootTran) {
    const Ref<SceneObject> start = ZombieBone::Find(rootTran, starBone),
                           end = ZombieBone::Find(rootTran, endBone);
    return start && end ? Distance(start->Position(), end->Position()) : 0;
}

}  // namespace Orvale
