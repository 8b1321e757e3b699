#include "zombies/body/zombie_ragdoll.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/text/format.h"
#include "terms/d_layer.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Axis, engine::Vec3;

namespace {

constexpr float kTotalMass = 20;  // kilograms of a whole body
constexpr Vec3 kSideways = Vec3::Right();

// The axis with the point's largest coordinate, and this coordinate with its sign.
std::pair<Axis, float> CalculateDirection(Vec3 point) {
    std::pair<Axis, float> most{Axis::X, point.x};
    if (std::abs(point.y) > std::abs(most.second)) most = {Axis::Y, point.y};
    if (std::abs(point.z) > std::abs(most.second)) most = {Axis::Z, point.z};
    return most;
}

Vec3 Along(Axis axis, float length) {
    return {axis == Axis::X ? length : 0, axis == Axis::Y ? length : 0, axis == Axis::Z ? length : 0};
}

engine::Ref<engine::SceneObject> NeededBone(const ZombieBase& owner, std::string_view name) {
    const auto bone = owner.GetBoneTransform(name);
    if (!bone)
        throw engine::Error(engine::Format("--> ragdoll: {0} has no bone \"{1}\"", owner.Name(), name));
    return bone;
}

}  // namespace

std::shared_ptr<ZombieRagdoll> ZombieRagdoll::Create(ZombieBase& owner, RagdollBoneType boneType) {
    using enum RagdollBoneType;
    const auto ragdoll = std::make_shared<ZombieRagdoll>();
    try {
        if (IsOneOf(boneType, {FlyHead, Desmodus, Bat}))
            ragdoll->PrepareWinged(owner, boneType);
        else
            ragdoll->PrepareBiped(owner, boneType);
    } catch (const engine::Error& error) {
        engine::log::Error(error.what());
        return nullptr;
    }
    ragdoll->BuildCapsules();
    if (boneType != FlyHead) ragdoll->AddBreastColliders();
    ragdoll->AddHeadCollider(boneType == FlyHead ? 1.2f : 0.25f);  // a flying head is little more than a head
    ragdoll->BuildBodies();
    ragdoll->BuildJoints();
    return ragdoll;
}

// ---- Which bones, and how they hang together

void ZombieRagdoll::PrepareBiped(const ZombieBase& owner, RagdollBoneType boneType) {
    const auto both = [&](std::string_view name) {
        return Pair{NeededBone(owner, engine::Format("Bip001 L {0}", name)),
                    NeededBone(owner, engine::Format("Bip001 R {0}", name))};
    };
    // Some kinds have their own path to the hand. For a figure without hands, the forearm takes their place.
    const auto hand = [&](std::string_view name, const std::string& ownPath, const Bone& forearm) {
        for (const Bone& bone : {owner.GetBoneTransform(name), owner.GetBoneTransform(ownPath)})
            if (bone) return bone;
        return forearm;
    };
    root = NeededBone(owner, "Bip001");
    middleSpine = NeededBone(owner, IsOneOf(boneType, {RagdollBoneType::Crocodile, RagdollBoneType::Hedgehog})
                                        ? "Bip001 Spine"
                                        : "Bip001 Spine2");
    head = NeededBone(owner, "Bip001 Head");
    hips = both("Thigh");
    arms = both("UpperArm");
    const Pair elbows = both("Forearm");
    const Pair hands{hand("Bip001 L Hand", owner.GetLeftHandPath(), elbows.left),
                     hand("Bip001 R Hand", owner.GetRightHandPath(), elbows.right)};

    // The numbers of a joint: least and greatest twist, swing (degrees), radius / length of the capsule,
    // density. All joints twist about the axis that points sideways. This suits even the arms, because these
    // figures let them hang down while they are at rest.
    AddJoint({.name = "Root", .anchor = root, .axis = {}, .density = 2.5f}, {});
    AddMirroredJoint({"Hips", {}, {}, kSideways, -20, 70, 30, 0.3f, 1.5f}, hips, "Root");
    AddMirroredJoint({"Knee", {}, {}, kSideways, -80, 0, 0, 0.25f, 1.5f}, both("Calf"), "Hips");
    if (owner.GetBoneTransform("Bip001 L Foot"))
        AddMirroredJoint({"Foot", {}, {}, kSideways, -90, 0, 0, 0.25f, 1.5f}, both("Foot"), "Knee");
    AddJoint({"Middle Spine", middleSpine, {}, kSideways, -20, 20, 10, 0, 2.5f}, "Root");
    AddMirroredJoint({"Arm", {}, {}, kSideways, -10, 70, 50, 0.25f, 1}, arms, "Middle Spine");
    AddMirroredJoint({"Elbow", {}, {}, kSideways, 0, 90, 0, 0.2f, 1}, elbows, "Arm");
    AddMirroredJoint({"Hand", {}, {}, kSideways, -90, 0, 0, 0.25f, 1.5f}, hands, "Elbow");
    AddJoint({"Head", head, {}, kSideways, -40, 25, 25, 0, 1}, "Middle Spine");
}

void ZombieRagdoll::PrepareWinged(const ZombieBase& owner, RagdollBoneType boneType) {
    // The bones' names in this order: root, chest, head, left and right hip, left and right wing.
    using Names = std::array<std::string_view, 7>;
    constexpr Names kFlyHead{"ZM_0003_BoneRoot",  "Bone029", "Bone002",          "Bone017",
                             "Bone017(mirrored)", "Bone035", "Bone035(mirrored)"};
    constexpr Names kDesmodus{"Root", "Chest", "Head", "ThighL", "ThighR", "WingL", "WingR"};
    constexpr Names kBat{"Bone_ALL",       "Bone064_Spine2", "Bone066_Head", "Bip001 L Thigh",
                         "Bip001 R Thigh", "Bone018",        "Bone031"};
    const Names& names = boneType == RagdollBoneType::FlyHead    ? kFlyHead
                         : boneType == RagdollBoneType::Desmodus ? kDesmodus
                                                                 : kBat;
    const auto bone = [&](std::size_t index) { return NeededBone(owner, names[index]); };
    root = bone(0);
    middleSpine = bone(1);
    head = bone(2);
    hips = {bone(3), bone(4)};
    arms = {bone(5), bone(6)};

    AddJoint({.name = "Root", .anchor = root, .axis = {}, .density = 2.5f}, {});
    // The wings (`arms`) get no joints. They only say how large the chest and the head are.
    AddMirroredJoint({"Hips", {}, {}, kSideways, -20, 70, 30, 0.1f, 1.5f}, hips, "Root");
    AddJoint({"Middle Spine", middleSpine, {}, kSideways, -20, 20, 10, 0.15f, 0.5f}, "Root");
    AddJoint({"Head", head, {}, kSideways, -40, 25, 25, 0, 1}, "Root");
}

ZombieRagdoll::BoneInfo* ZombieRagdoll::FindBone(std::string_view name) {
    const auto found = std::ranges::find(bones, name, &BoneInfo::name);
    return found == bones.end() ? nullptr : &*found;
}

void ZombieRagdoll::AddJoint(BoneInfo bone, std::string_view parent) {
    bone.parent = FindBone(parent);
    BoneInfo& listed = bones.emplace_back(std::move(bone));
    if (listed.parent) listed.parent->children.push_back(&listed);
}

// Adds a joint on each side. `parent` is either one joint in the middle of the body, or the name of a pair.
// In the second case, the left joint hangs on the left joint of the pair.
void ZombieRagdoll::AddMirroredJoint(const BoneInfo& both, const Pair& anchors, const std::string& parent) {
    for (const auto& [side, anchor] :
         {std::pair("Left ", anchors.left), std::pair("Right ", anchors.right)}) {
        BoneInfo bone = both;
        bone.name = side + both.name;
        bone.anchor = anchor;
        AddJoint(std::move(bone), FindBone(parent) ? parent : side + parent);
    }
}

// ---- The components that make the figure a ragdoll

// Remembers the new component for Cleanup. Colliders put their bone on the layer of ragdolls.
template <class T>
T& ZombieRagdoll::AddTo(engine::SceneObject& bone) {
    if constexpr (std::is_base_of_v<engine::Collider, T>) bone.SetLayer(engine::Index(DLayer::Bip));
    const engine::Ref<T> component = bone.Add<T>();
    added.push_back(component);
    return *component;
}

// A capsule reaches from its bone to the next bone. So a bone without a bone below it gets none, and neither
// does a bone with several of them.
void ZombieRagdoll::BuildCapsules() {
    constexpr float kBeyondAnkle = 1.3f;  // the capsule of a shin also covers a part of the foot
    constexpr float kShortest = 0.1f, kInstead = 0.3f;  // a capsule that would be too short gets this length
    for (const BoneInfo& bone : bones) {
        if (bone.radiusScale == 0 || bone.children.size() != 1 || bone.children[0]->anchor == bone.anchor)
            continue;
        auto [axis, length] = CalculateDirection(bone.anchor->ToLocal(bone.children[0]->anchor->Position()));
        if (length == 0) continue;
        if (bone.name.ends_with("Knee")) length *= kBeyondAnkle;
        if (std::abs(length) < kShortest) length = std::copysign(kInstead, length);
        auto& capsule = AddTo<engine::CapsuleCollider>(*bone.anchor);
        capsule.SetAlong(axis);
        capsule.SetCentre(Along(axis, length / 2));
        capsule.SetSize(std::abs(length * bone.radiusScale), std::abs(length));
    }
}

// Adds a box for the chest. The box first contains the shoulders and the hips. As these lie nearly in a
// plane, the box is made half as deep as it is long. Then the half below the chest's bone is cut off.
void ZombieRagdoll::AddBreastColliders() {
    std::array<float, 3> low{}, high{}, size{};
    for (const Bone& corner : {hips.left, hips.right, arms.left, arms.right}) {
        const Vec3 point = middleSpine->ToLocal(corner->Position());
        for (std::size_t i = 0; const float value : {point.x, point.y, point.z}) {
            low[i] = std::min(low[i], value);
            high[i] = std::max(high[i], value);
            size[i] = high[i] - low[i];
            ++i;
        }
    }
    const auto longest = static_cast<std::size_t>(std::ranges::max_element(size) - size.begin());
    const auto thinnest = static_cast<std::size_t>(std::ranges::min_element(size) - size.begin());
    const float growth = (size[longest] / 2 - size[thinnest]) / 2;
    low[thinnest] -= growth;
    high[thinnest] += growth;
    const bool headIsAtHighEnd =
        Dot(middleSpine->ToLocal(head->Position()), Along(static_cast<Axis>(longest), 1)) > 0;
    (headIsAtHighEnd ? low : high)[longest] = 0;  // 0 is the place of the chest's bone

    const Vec3 from{low[0], low[1], low[2]}, to{high[0], high[1], high[2]};
    auto& box = AddTo<engine::BoxCollider>(*middleSpine);
    box.SetCentre((from + to) * 0.5f);
    box.SetSize(to - from);
}

// Adds a ball for the head, on the side of the head's bone that points away from the root. The radius is
// `size` times the distance between the arms.
void ZombieRagdoll::AddHeadCollider(float size) {
    if (const auto old = head->Get<engine::Collider>()) old->DestroyNow();
    const float radius = Distance(arms.left->Position(), arms.right->Position()) * size / head->Scale().x;
    const auto [axis, toRoot] = CalculateDirection(head->ToLocal(root->Position()));
    auto& ball = AddTo<engine::SphereCollider>(*head);
    ball.SetRadius(radius);
    ball.SetCentre(Along(axis, toRoot > 0 ? -radius : radius));
}

// The bones share the total mass according to their densities.
void ZombieRagdoll::BuildBodies() {
    float sum = 0;
    for (BoneInfo& bone : bones) {
        if (bone.anchor->Get<engine::RigidBody>()) continue;  // a hand whose place the forearm takes
        bone.body = AddTo<engine::RigidBody>(*bone.anchor);
        bone.body->SetDrag(1);
        bone.body->SetTurnDrag(5);
        sum += bone.density;
    }
    for (const BoneInfo& bone : bones)
        if (bone.body) bone.body->SetMass(bone.density * kTotalMass / sum);
    rootRig = root->Get<engine::RigidBody>();
}

// While the figure is at rest, the axes of every bone point in the same directions as those of the figure. So
// an axis that is given for the figure also holds for the bone itself, no matter how a clip has turned the
// bone.
void ZombieRagdoll::BuildJoints() {
    for (const BoneInfo& bone : bones) {
        if (!bone.parent || !bone.body) continue;
        auto& joint = AddTo<engine::LimbJoint>(*bone.anchor);
        joint.SetAxes({}, bone.axis, Vec3::Forward());
        joint.SetLimits(bone.minLimit, bone.maxLimit, bone.swingLimit, /*otherSwing=*/0);
        joint.Connect(bone.parent->anchor->Get<engine::RigidBody>());
    }
}

void ZombieRagdoll::Cleanup() {
    for (; !added.empty(); added.pop_back()) {  // the latest first, because joints need the bodies
        const auto component = added.back();
        if (!component) continue;
        if (component.As<engine::Collider>()) component->Object().SetLayer(engine::Index(DLayer::Zombie));
        component->DestroyNow();
    }
}

// ---- Forces on the ragdoll

void ZombieRagdoll::ApplyRagdollEffect(const RagdollEffect& effect) {
    if (!rootRig) return;
    for (const BoneInfo& bone : bones)
        if (bone.body) bone.body->SetKinematic(false);
    if (IsOneOf(effect.type, {RagdollEffectType::Force, RagdollEffectType::Mix}))
        rootRig->ApplyForceAt(effect.forcePoint, effect.force);
    if (effect.type == RagdollEffectType::Explosion)
        rootRig->ApplyExplosion(effect.explosionPoint, effect.explosionForce, effect.explosionRadius);
}

// Adds a force against gravity, so that only the share `gr` of gravity remains.
void ZombieRagdoll::BalanceGraviy(float gr) {
    for (const BoneInfo& bone : bones)
        if (bone.body)
            bone.body->ApplyForce(engine::Physics::Gravity() * (gr - 1), engine::ForceMode::Acceleration);
}

void ZombieRagdoll::FreezeRagdoll() {
    for (const BoneInfo& bone : bones)
        if (bone.body) bone.body->SetKinematic(true);
}

void ZombieRagdoll::RemoveForce() {
    if (!rootRig) return;
    rootRig->SetVelocity({});
    rootRig->SetSpin({});
}

bool ZombieRagdoll::IsMoving() const { return rootRig && rootRig->Velocity().Length() > 0.3f; }

void ZombieRagdoll::SetCollidersEnabled(bool enabled) {
    for (const auto& collider : root->GetAllBelow<engine::Collider>(/*withInactive=*/true))
        collider->SetEnabled(enabled);
}

}  // namespace Orvale
