// Decides which parts of a body fall off, cuts them out of the mesh and throws them. For words such as part,
// group, stump and gush, see the header.
#include "zombies/cuts/dismemberment.h"

#include <algorithm>

#include "battle/fast_collider.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/object_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/cuts/bone_part.h"
#include "zombies/cuts/detached_part.h"
#include "zombies/cuts/mesh_cutting.h"
#include "zombies/cuts/zur_decals_projector.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

using engine::ForceMode, engine::Random, engine::Ref, engine::RigidBody, engine::SceneObject, engine::Vec3;

DESCRIBE(Dismemberment, plan, skinnedMeshRenderer, bodySkinnedMeshRenderer, ScaleTo0WhenCheckDecal,
         ChestBoneTransform, matDissolve, eyeType)

namespace {

// Ignores whether the letters of `text` are upper or lower case.
bool ContainsCI(std::string_view text, std::string_view lowerCase) {
    return engine::ToLower(text).find(lowerCase) != std::string::npos;
}
bool IsLegPart(std::string_view name) { return ContainsCI(name, "leg") || ContainsCI(name, "thigh"); }
bool IsSpinePart(std::string_view name) {  // whether the part belongs to the trunk
    return ContainsCI(name, "chest") || ContainsCI(name, "hipbone");
}
bool TossesCoin() { return Random::Range(0, 2) == 1; }

// The direction of `way`. If `way` is too short to have one, `otherwise`.
Vec3 DirectionOr(Vec3 way, Vec3 otherwise) {
    return way.SquaredLength() > 1e-6f ? way.Normalized() : otherwise;
}

Ref<SceneObject> MakeLegsPiece(const std::string& key) {
    const Ref<SceneObject> legs = DetachedPart::Make(key, nullptr);
    legs->Get<DetachedPart>()->ForceRemoveMeshAfterDisable();
    const Ref<RigidBody> body = legs->Add<RigidBody>();
    body->SetMass(10);  // kilograms
    body->SetDrag(1);
    body->SetTurnDrag(1);
    return legs;
}

// A piece may come from the pool. It becomes active only at its new place, so that it collides with nothing
// on the way and loses the speed of its last flight.
void PlacePiece(SceneObject& piece, Vec3 position, const engine::Rotation& turn) {
    piece.SetActive(false);
    piece.SetParent(nullptr);
    piece.SetPlace(position, turn);
    piece.SetLocalScale(Vec3::One());
    piece.SetActive(true);
}

}  // namespace

// ---- A life

void Dismemberment::OnCreate() {
    if (!plan) plan = engine::Assets::Load<CutPlan>("Zombies/Cuts/Upright");
    if (!skinnedMeshRenderer) skinnedMeshRenderer = Get<engine::Solids>();
    if (!bodySkinnedMeshRenderer) bodySkinnedMeshRenderer = skinnedMeshRenderer;
    for (const std::string& name : plan->beforeTheChest)
        if (const auto bone = ZombieBone::Find(skinnedMeshRenderer->Skeleton(), name))
            ScaleTo0WhenCheckDecal.push_back(bone);
    partData.resize(plan->records.size());
    for (std::size_t i = 0; i < partData.size(); ++i) {
        partData[i].plan = &plan->records[i];
        if (const auto bone = ZombieBone::Find(skinnedMeshRenderer->Skeleton(), plan->records[i].collider))
            partData[i].collider = bone->Get<FastCollider>();
    }
}

void Dismemberment::OnStartAction() {
    Reset();
    // Works the cuts out now. It would take too long in the frame of the first hit.
    plan->CutsOf(*skinnedMeshRenderer->Shown());
}

void Dismemberment::Reset() {
    if (mesh && skinnedMeshRenderer->Shown() == mesh) skinnedMeshRenderer->SetModel(meshDefault);
    mesh = nullptr;
    for (PartData& part : partData) {
        EndGush(part);
        RemoveBone(part);
        part.isDismembered = false;
    }
    bonesPart.clear();
    if (_renderTexture) ZURDecalsProjector::instance()->AddToPool(_renderTexture);
    _renderTexture = nullptr;
    bodySkinnedMeshRenderer->SetThroughMask(nullptr);
    ExplodePartCallback = nullptr;
    DismemberPartCallback = nullptr;
}

void Dismemberment::CheckCreateMesh() {
    if (mesh) return;
    meshDefault = skinnedMeshRenderer->Shown();
    mesh = meshDefault->With(meshDefault->InRegions());
    skinnedMeshRenderer->SetModel(mesh);
}

void Dismemberment::SetDissolve(float value) {
    for (const PartData& part : partData)
        if (part.bone) part.bone->SetDissolve(value);
}

// ---- The parts of the body. If the bone of a part is inactive, the part has burst and can't be cut off.

bool Dismemberment::CanCut(const ZombiePartDetectOnHit& part) const {
    return part.fastCollider && IsOneOf(part.fastCollider, partData, &PartData::collider);
}

Dismemberment::Indices Dismemberment::WholeParts(const std::function<bool(std::size_t)>& isWanted) const {
    Indices indices;
    for (std::size_t i = 0; i < partData.size(); ++i) {
        const PartData& part = partData[i];
        if (!part.isDismembered && part.collider && part.collider->Object().IsActive() && isWanted(i))
            indices.push_back(i);
    }
    return indices;
}

Dismemberment::Indices Dismemberment::WholePartsOn(const ZombiePartDetectOnHit& part) const {
    return WholeParts([&](std::size_t i) { return partData[i].collider == part.fastCollider; });
}

// Sorts the parts by the limbs to which they belong.
std::vector<Dismemberment::Indices> Dismemberment::ByGroup(const Indices& indices) const {
    std::vector<Indices> groups;
    for (const std::size_t index : indices) {
        const auto groupOfFirst = [this](const Indices& group) { return GroupOf(group.front()); };
        const auto group = std::ranges::find(groups, GroupOf(index), groupOfFirst);
        if (group == groups.end())
            groups.push_back({index});
        else
            group->push_back(index);
    }
    return groups;
}

bool Dismemberment::IsLastOfGroup(std::size_t index) const {
    for (std::size_t later = index + 1; later < partData.size(); ++later)
        if (GroupOf(later) == GroupOf(index)) return false;
    return true;
}

Dismemberment::PartData* Dismemberment::Chest() {
    const auto chest = std::ranges::find_if(
        partData, [](const PartData& part) { return ContainsCI(part.plan->boneName, "chest"); });
    return chest != partData.end() && chest->collider ? &*chest : nullptr;
}

// ---- Which parts fall off, and where they fly

// A hit on a limb or the head cuts it off. A hit on the trunk cuts the body in two, or lets it burst.
void Dismemberment::DismemberPart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 fromPoint,
                                  Vec3 hitPoint, const HowToCut& how) {
    const Indices hit = WholePartsOn(part);
    if (hit.empty()) return;
    CheckCreateMesh();
    Job job{zombieId};
    if (!Has(PartGroups::Body, part.part)) {
        // Several parts can share one hit shape, such as those of the head. The outermost falls first.
        DismemberHandOrLegOrHeadPart(job, hit.front(), how.dropFullGroup, part.part == ZombiePart::Head);
        if (how.hasForce) PushAwayFromChest(job, fromPoint, hitPoint);
    } else if (how.useCutBody) {
        DismemberSpineAndLegPart(hitPoint);
    } else {
        job.forceSpawnPart = how.forceSpawnDismemberPart;
        DismemberSpinePart(job);
        Scatter(job, hitPoint);
    }
}

void Dismemberment::ExplodePart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 hitPoint,
                                bool hasSpawnPart) {
    const Indices hit = WholePartsOn(part);
    if (hit.empty()) return;
    CheckCreateMesh();
    Job job{zombieId};
    const Indices group = WholeParts([&](std::size_t i) { return GroupOf(i) == GroupOf(hit.front()); });
    // In half of the cases each part of the limb is a piece of its own, else the limb is one piece.
    if (hasSpawnPart && TossesCoin())
        DismemberParts(job, group, Outcome::Burst);
    else
        DismemberPartsGroup(job, group, hasSpawnPart ? Outcome::Burst : Outcome::Gone);
    if (!hasSpawnPart && ExplodePartCallback) ExplodePartCallback(part.Position());
    Scatter(job, hitPoint);
}

void Dismemberment::DismemberHandOrLegOrHeadPart(Job& job, std::size_t hit, bool dropFullGroup, bool isHead) {
    // The parts before the one that was hit are farther from the trunk, so they fall off together with it.
    const Indices group =
        WholeParts([&](std::size_t i) { return GroupOf(i) == GroupOf(hit) && (dropFullGroup || i <= hit); });
    // Half of the heads fall apart into their parts. A limb always stays in one piece.
    if (isHead && TossesCoin())
        DismemberParts(job, group, Outcome::Cut);
    else
        DismemberPartsGroup(job, group, Outcome::Cut);
}

// The piece flies along the shot, but 15 to 45 degrees to the side, so that it doesn't hit the chest.
void Dismemberment::PushAwayFromChest(const Job& job, Vec3 fromPoint, Vec3 hitPoint) {
    constexpr float kImpulse = 3.5f;  // kilograms times metres a second
    const Vec3 shot = (hitPoint - fromPoint).Flat().Normalized();
    const PartData* chest = Chest();
    for (const auto& piece : job.pieces) {
        Vec3 direction = shot;
        if (chest) {
            const bool isChestRight =
                SignedAngle(shot, (chest->collider->Position() - fromPoint).Flat(), Vec3::Up()) > 0;
            const float aside = Random::Range(15.0f, 45.0f);
            direction = engine::Rotation::AngleAxis(isChestRight ? -aside : aside, Vec3::Up()) * shot;
        }
        piece->Get<RigidBody>()->ApplyForceAt(hitPoint, direction * kImpulse, ForceMode::Impulse);
    }
}

// All pieces fly away from the hit.
void Dismemberment::Scatter(const Job& job, Vec3 hitPoint) {
    for (const auto& piece : job.pieces) {
        const float strength = Random::Range(2.5f, 3.5f);  // kilograms times metres a second
        const Vec3 direction = DirectionOr(piece->Position() - hitPoint, Vec3::Up());
        piece->Get<RigidBody>()->ApplyForceAt(piece->Position(), direction * strength, ForceMode::Impulse);
    }
}

// The body bursts above the legs. In one of three cases no pieces are left of it.
void Dismemberment::DismemberSpinePart(Job& job) {
    std::set<int> legGroups;
    for (std::size_t i = 0; i < partData.size(); ++i)
        if (IsLegPart(BoneNameOf(i))) legGroups.insert(GroupOf(i));
    const bool leavesPieces = job.forceSpawnPart || Random::Range(0, 3) != 0;
    for (const Indices& group :
         ByGroup(WholeParts([&](std::size_t i) { return !legGroups.contains(GroupOf(i)); }))) {
        // The trunk and half of the limbs fall apart into their parts.
        if (leavesPieces && (TossesCoin() || IsSpinePart(BoneNameOf(group.front()))))
            DismemberParts(job, group, Outcome::Burst);
        else
            DismemberPartsGroup(job, group, leavesPieces ? Outcome::Burst : Outcome::Gone);
    }
    // Without the chest, the stumps of the arms and the neck would hang in the air.
    const PartData* chest = Chest();
    for (PartData& part : partData) {
        const bool isOnChest = chest && &part != chest && part.bone &&
                               part.collider->Object().IsBelow(chest->collider->Object());
        if (isOnChest) RemoveBone(part);
    }
}

// The body is cut in two at the waist. Both halves fly away from the camera.
void Dismemberment::DismemberSpineAndLegPart(Vec3 hitPoint) {
    constexpr float kForce = 200;  // newtons, for one step of physics
    const auto camera = engine::Camera::Main();
    const Vec3 direction =
        camera ? DirectionOr((hitPoint - camera->Position()).Flat(), camera->Object().Forward())
               : Vec3::Forward();
    DismemberBodyAndLeg(WholeParts([this](std::size_t i) { return !IsLegPart(BoneNameOf(i)); }),
                        WholeParts([this](std::size_t i) { return IsLegPart(BoneNameOf(i)); }), direction);

    const PartData* chest = Chest();
    const Ref<RigidBody> body = chest ? chest->collider->Get<RigidBody>() : nullptr;
    if (!body) return;  // the bones have bodies only while the enemy is a ragdoll
    const Vec3 upAndAway =
        camera ? DirectionOr(body->Position() + Vec3::Up() - camera->Position(), direction) : direction;
    const Vec3 awayFromHit = DirectionOr(body->Position() - hitPoint, direction);
    body->ApplyForce((upAndAway + awayFromHit).Normalized() * kForce);
}

// The legs fall as one piece, in the pose that they have now. The enemy's own body keeps the upper half.
void Dismemberment::DismemberBodyAndLeg(const Indices& upper, const Indices& below, Vec3 direction) {
    if (upper.empty() || below.empty()) return;
    engine::Mesh snapshot = skinnedMeshRenderer->Posed();  // becomes the legs
    for (const std::size_t index : upper) CutOut(snapshot, index);
    for (const std::size_t index : below) CutOut(mesh->Edit(), index);
    for (PartData& part : partData) part.isDismembered = true;  // nothing else can be cut off now

    // The snapshot has places in the world. The piece needs them as seen from its own centre.
    const SceneObject& figure = skinnedMeshRenderer->Skeleton();
    const Vec3 centre = MeshCutting::GetCenterPoint(snapshot, MeshCutting::CornersShown(snapshot)).point;
    for (std::uint32_t corner = 0; corner < snapshot.vertices.size(); ++corner) {
        Vec3& position = snapshot.vertices[corner].position;
        position = figure.DirectionToLocal(position - centre);
        snapshot.SetNormal(corner, figure.DirectionToLocal(snapshot.Normal(corner)));
    }
    const std::string key = "detached_group_leg_part_key";
    Ref<SceneObject> legs = ObjectPoolManager::Instance()->Get(key);
    if (!legs) legs = MakeLegsPiece(key);
    PlacePiece(*legs, centre, figure.Turn());
    legs->Get<engine::Solids>()->SetModel(mesh->RigidWith(std::move(snapshot)));
    legs->Get<DetachedPart>()->AddHull();  // a new hull each time, because the pose differs
    legs->Get<DetachedPart>()->InitMaterial(skinnedMeshRenderer->SharedMaterial());
    constexpr float kForce = 400;  // newtons, for one step of physics
    constexpr float kTopples = 9;  // radians a second
    legs->Get<RigidBody>()->ApplyForce(direction * kForce);
    legs->Get<RigidBody>()->SetSpin(Cross(Vec3::Up(), direction) * kTopples);
}

// ---- Cutting

// Each part becomes a piece of its own. Parts of the trunk leave only a gush, unless the job asks for pieces.
void Dismemberment::DismemberParts(Job& job, const Indices& group, Outcome outcome) {
    for (const std::size_t index : group) {
        const bool isTrunk = IsSpinePart(BoneNameOf(index));
        Dismember(job, {index}, /*hasBlood=*/outcome == Outcome::Cut || isTrunk,
                  /*hasPiece=*/job.forceSpawnPart || !isTrunk);
    }
    RetireBefore(group.back());
    if (IsSpinePart(BoneNameOf(group.front()))) EnableChestCollider();
}

// The group falls off as one piece, with a single cut at its innermost part. A trunk always bleeds. With the
// hip it leaves no piece, unless the job asks for pieces.
void Dismemberment::DismemberPartsGroup(Job& job, const Indices& group, Outcome outcome) {
    const std::string& name = BoneNameOf(group.back());
    RetireBefore(group.back());
    Dismember(job, group, /*hasBlood=*/outcome != Outcome::Burst || IsSpinePart(name),
              /*hasPiece=*/job.forceSpawnPart || (outcome != Outcome::Gone && !ContainsCI(name, "hipbone")));
}

// Cuts at the last one of `parts`. The others are beyond this cut, so the piece contains them, too.
void Dismemberment::Dismember(Job& job, const Indices& parts, bool hasBlood, bool hasPiece) {
    constexpr float kHeadLies = 0.1f;  // seconds until the piece of a head dissolves
    const std::size_t index = parts.back();
    PartData& part = partData[index];
    const engine::Mesh posed = skinnedMeshRenderer->Posed();
    const Wound wound = WoundAt(index, posed);
    CutOut(mesh->Edit(), index);
    part.isDismembered = true;
    if (hasBlood) PlayGush(part, wound);
    ShowStumps(index);
    if (!hasPiece) return;

    // The pool keeps pieces by this key, so that each kind of enemy gets its own pieces back.
    std::string key = engine::Format("detached_part_{0}", job.zombieId);
    for (const std::size_t each : parts) key += engine::Format("_{0}", static_cast<int>(each));
    const Ref<DetachedPart> piece = TakePiece(key, index, posed, wound);
    piece->InitMaterial(matDissolve ? matDissolve : skinnedMeshRenderer->SharedMaterial());
    if (ContainsCI(part.collider->Name(), "head")) piece->SetCountTimeToDespawn(kHeadLies);
    if (DismemberPartCallback) DismemberPartCallback(*piece);
    job.pieces.push_back(piece);
}

void Dismemberment::CutOut(engine::Mesh& from, std::size_t index) const {
    const CutPlan::Cut& cut = CutAt(index);
    MeshCutting::ApplyDismembermentToMesh(from, cut.faces, cut.anchors, from.Normal(cut.stumpCorner));
}

// A cut through a solid has its wound in the middle of the opened face. If only whole solids fall off,
// nothing is opened. The wound is then in their middle, and bleeds in the direction of the bone.
Dismemberment::Wound Dismemberment::WoundAt(std::size_t index, const engine::Mesh& posed) const {
    using namespace MeshCutting;
    constexpr float kPlainSize = 0.08f;  // metres; the radius of a wound without an opened face
    const CutPlan::Cut& cut = CutAt(index);
    if (!cut.anchors.empty()) {
        const Centre ring = GetCenterPoint(posed, cut.anchors);
        return {ring.point, posed.Normal(cut.stumpCorner), ring.diameter / 2};
    }
    const SceneObject& bone = partData[index].collider->Object();
    const auto corners = CornersOf(posed, BuildFilteredFaceList(posed, cut.faces));
    return {corners.empty() ? bone.Position() : GetCenterPoint(posed, corners).point, bone.Forward(),
            kPlainSize};
}

// The first piece of each key becomes a template, of which all later ones are copies. So a later piece has
// the pose in which the first one was cut off.
Ref<DetachedPart> Dismemberment::TakePiece(const std::string& key, std::size_t index,
                                           const engine::Mesh& posed, const Wound& wound) {
    ObjectPoolManager& pool = *ObjectPoolManager::Instance();
    Ref<SceneObject> piece = pool.Get(key);
    if (!piece && !pool.GetOriginalGameObject(key)) {
        const CutPlan::Cut& cut = CutAt(index);
        const auto faces = MeshCutting::BuildFilteredFaceList(posed, cut.faces);
        const Ref<SceneObject> original = DetachedPart::Make(
            key + "_original", mesh->RigidWith(MeshCutting::CreateDetachedMesh(
                                   posed, faces, cut.anchors, wound.position, -wound.forward)));
        original->Get<DetachedPart>()->AddHull();
        original->Add<RigidBody>();
        pool.SetOriginalGameObject(key, *original);
    }
    if (!piece) piece = SceneObject::Clone(*pool.GetOriginalGameObject(key));
    piece->SetName(key);
    PlacePiece(*piece, wound.position, {});
    return piece->Get<DetachedPart>();
}

// ---- What is visible at a wound: blood and stumps

void Dismemberment::PlayGush(PartData& part, const Wound& wound) {
    constexpr float kBleeds = 2.2f;  // seconds until the last drop has fallen
    const bool isHead = ContainsCI(part.collider->Name(), "head");
    const auto original = BundleUtil::LoadGameObjectFromBundle(
        "XRay", isHead ? "Dismemberment_Bloodshed_Head" : "Dismemberment_Bloodshed");
    if (!original || !std::isfinite(wound.position.SquaredLength())) return;
    part.eff = EffectPoolManager::instance()->SpawnEff(original);
    part.eff->SetParent(&part.collider->Object());
    part.eff->SetLocalScale(Vec3::One() * wound.size);
    part.eff->SetPlace(wound.position, engine::Rotation::Look(wound.forward));
    part.effEnd = engine::Timer::After(
        kBleeds, [&part] { EndGush(part); }, this);
}

void Dismemberment::EndGush(PartData& part) {
    part.effEnd.Dispose();
    const Ref<SceneObject> gush = std::exchange(part.eff, nullptr);
    if (!gush) return;
    gush->SetParent(&EffectPoolManager::instance()->Object());
    EffectPoolManager::instance()->DeSpawnEff(gush);
}

// A body that is cut at the hip also shows its ribs. A head without its jaw shows the skull: the part before
// the jaw in the plan is the crown, and the skull is the stump of the crown.
void Dismemberment::ShowStumps(std::size_t index) {
    CreateBone(partData[index]);
    if (ContainsCI(BoneNameOf(index), "hipbone")) {
        if (PartData* chest = Chest()) CreateBone(*chest);
        EnableChestCollider();
    } else if (ContainsCI(BoneNameOf(index), "jaw") && index > 0 && !IsLastOfGroup(index)) {
        CreateBone(partData[index - 1]);
        if (const auto skull = partData[index - 1].bone.As<BoneSkullPart>()) skull->DropEye();
    }
}

void Dismemberment::CreateBone(PartData& part) {
    const std::string& name = part.plan->boneName;
    if (name.empty() || bonesPart.contains(name)) return;
    bonesPart.insert(name);
    part.bone = BonePart::Hang(name, part.collider->Object());
    if (const auto skull = part.bone.As<BoneSkullPart>()) skull->InitEyes(eyeType);
}

void Dismemberment::RemoveBone(PartData& part) {
    const auto stump = std::exchange(part.bone, nullptr);
    if (stump) stump->ForceDissolve();
}

// To be called for a cut at this part. All parts of the limb that are farther out fall off with it, so their
// blood and stumps disappear. But the ribs stay, and the skull until the whole head is gone.
void Dismemberment::RetireBefore(std::size_t index) {
    for (std::size_t i = 0; i < index; ++i) {
        if (GroupOf(i) != GroupOf(index)) continue;
        PartData& part = partData[i];
        part.isDismembered = true;
        EndGush(part);
        const bool isSkullOfHead = ContainsCI(BoneNameOf(i), "skull") && !IsLastOfGroup(index);
        if (&part == Chest() || isSkullOfHead) continue;
        RemoveBone(part);
        bonesPart.insert(BoneNameOf(i));
    }
}

void Dismemberment::EnableChestCollider() {
    if (const PartData* chest = Chest(); chest && chest->isDismembered && chest->bone)
        chest->bone->EnableCollider(true);
}

// ---- Holes

void Dismemberment::InitDecalProjector() {
    const Ref<engine::Material>& material = bodySkinnedMeshRenderer->SharedMaterial();
    if (_renderTexture || !material || !material->Has("_ThroughMask")) return;
    _renderTexture = ZURDecalsProjector::instance()->GetNewTexture();
    bodySkinnedMeshRenderer->SetThroughMask(_renderTexture);
}

void Dismemberment::ShowChestBone() {
    PartData* chest = Chest();
    if (!chest) return;
    CreateBone(*chest);
    if (!chest->bone || !ChestBoneTransform) return;
    SceneObject& ribs = chest->bone->Object();
    ribs.SetLocalPosition(ChestBoneTransform->LocalPosition());
    ribs.SetLocalTurn(ChestBoneTransform->LocalTurn());
    ribs.SetLocalScale(ChestBoneTransform->LocalScale());
}

}  // namespace Orvale
