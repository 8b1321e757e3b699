// Which parts go, and where they fly.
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

bool ContainsCI(std::string_view text, std::string_view lowerCase) {
    return engine::ToLower(text).find(lowerCase) != std::string::npos;
}
bool IsLegPart(std::string_view name) { return ContainsCI(name, "leg") || ContainsCI(name, "thigh"); }
bool IsSpinePart(std::string_view name) { return ContainsCI(name, "chest") || ContainsCI(name, "hipbone"); }
bool TossesCoin() { return Random::Range(0, 2) == 1; }

Vec3 WayOr(Vec3 way, Vec3 otherwise) { return way.SquaredLength() > 1e-6f ? way.Normalized() : otherwise; }

Ref<SceneObject> MakeLegsPiece(const std::string& key) {
    const Ref<SceneObject> legs = DetachedPart::Make(key, nullptr);
    legs->Get<DetachedPart>()->ForceRemoveMeshAfterDisable();
    const Ref<RigidBody> body = legs->Add<RigidBody>();
    body->SetMass(10);
    body->SetDrag(1);
    body->SetTurnDrag(1);
    return legs;
}

// Switched on only where it is to be, and without the speed of its last flight.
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
    plan->CutsOf(*skinnedMeshRenderer->Shown());  // not in the frame of a hit
}

void Dismemberment::Reset() {
    if (mesh && skinnedMeshRenderer->Shown() == mesh) skinnedMeshRenderer->SetModel(meshDefault);
    mesh = nullptr;
    for (PartData& part : partData) {
        EndGush(part);
        if (const auto stump = std::exchange(part.bone, nullptr)) stump->ForceDissolve();
        part.isDismembered = false;
    }
    bonesPart.clear();
    if (_renderTexture) ZURDecalsProjector::instance()->AddToPool(std::exchange(_renderTexture, nullptr));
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

// ---- Its parts. One whose bone is switched off has burst, and leaves no piece any more.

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

std::vector<Dismemberment::Indices> Dismemberment::ByGroup(const Indices& indices) const {
    std::vector<Indices> groups;
    for (const std::size_t index : indices) {
        const auto group = std::ranges::find(groups, GroupOf(index),
                                             [this](const Indices& each) { return GroupOf(each.front()); });
        (group == groups.end() ? groups.emplace_back() : *group).push_back(index);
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

// ---- What goes, and where it flies

void Dismemberment::DismemberPart(int zombieId, const ZombiePartDetectOnHit& part, Vec3 fromPoint,
                                  Vec3 hitPoint, const HowToCut& how) {
    const Indices hit = WholePartsOn(part);
    if (hit.empty()) return;
    CheckCreateMesh();
    Job job{zombieId};
    if (!Has(PartGroups::Body, part.part)) {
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
    if (hasSpawnPart && TossesCoin())
        DismemberParts(job, group, Outcome::Burst);
    else
        DismemberPartsGroup(job, group, hasSpawnPart ? Outcome::Burst : Outcome::Gone);
    if (!hasSpawnPart && ExplodePartCallback) ExplodePartCallback(part.Position());
    Scatter(job, hitPoint);
}

void Dismemberment::DismemberHandOrLegOrHeadPart(Job& job, std::size_t hit, bool dropFullGroup, bool isHead) {
    const Indices group =
        WholeParts([&](std::size_t i) { return GroupOf(i) == GroupOf(hit) && (dropFullGroup || i <= hit); });
    if (isHead && TossesCoin())
        DismemberParts(job, group, Outcome::Cut);
    else
        DismemberPartsGroup(job, group, Outcome::Cut);
}

void Dismemberment::PushAwayFromChest(const Job& job, Vec3 fromPoint, Vec3 hitPoint) {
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
        piece->Get<RigidBody>()->ApplyForceAt(hitPoint, direction * 3.5f, ForceMode::Impulse);
    }
}

void Dismemberment::Scatter(const Job& job, Vec3 hitPoint) {
    for (const auto& piece : job.pieces) {
        const float strength = Random::Range(2.5f, 3.5f);
        piece->Get<RigidBody>()->ApplyForceAt(piece->Position(),
                                              WayOr(piece->Position() - hitPoint, Vec3::Up()) * strength,
                                              ForceMode::Impulse);
    }
}

// All above the legs bursts; one time in three nothing is left of it.
void Dismemberment::DismemberSpinePart(Job& job) {
    std::set<int> legGroups;
    for (std::size_t i = 0; i < partData.size(); ++i)
        if (IsLegPart(BoneNameOf(i))) legGroups.insert(GroupOf(i));
    const bool leavesPieces = job.forceSpawnPart || Random::Range(0, 3) != 0;
    for (const Indices& group :
         ByGroup(WholeParts([&](std::size_t i) { return !legGroups.contains(GroupOf(i)); }))) {
        if (leavesPieces && (TossesCoin() || IsSpinePart(BoneNameOf(group.front()))))
            DismemberParts(job, group, Outcome::Burst);
        else
            DismemberPartsGroup(job, group, leavesPieces ? Outcome::Burst : Outcome::Gone);
    }
    // The stumps of arms and neck would hang in the air.
    const PartData* chest = Chest();
    for (PartData& part : partData)
        if (chest && &part != chest && part.bone &&
            part.collider->Object().IsBelow(chest->collider->Object()))
            std::exchange(part.bone, nullptr)->ForceDissolve();
}

void Dismemberment::DismemberSpineAndLegPart(Vec3 hitPoint) {
    const auto camera = engine::Camera::Main();
    const Vec3 direction =
        camera ? WayOr((hitPoint - camera->Position()).Flat(), camera->Object().Forward()) : Vec3::Forward();
    DismemberBodyAndLeg(WholeParts([this](std::size_t i) { return !IsLegPart(BoneNameOf(i)); }),
                        WholeParts([this](std::size_t i) { return IsLegPart(BoneNameOf(i)); }), direction);

    const PartData* chest = Chest();
    const Ref<RigidBody> body = chest ? chest->collider->Get<RigidBody>() : nullptr;
    if (!body) return;
    const Vec3 upAndAway =
        camera ? WayOr(body->Position() + Vec3::Up() - camera->Position(), direction) : direction;
    body->ApplyForce((upAndAway + WayOr(body->Position() - hitPoint, direction)).Normalized() * 200);
}

// The legs become one piece, as they stand; the body keeps the rest.
void Dismemberment::DismemberBodyAndLeg(const Indices& upper, const Indices& below, Vec3 direction) {
    if (upper.empty() || below.empty()) return;
    engine::Mesh snapshot = skinnedMeshRenderer->Posed();
    for (const std::size_t index : upper) CutOut(snapshot, index);
    for (const std::size_t index : below) CutOut(mesh->Edit(), index);
    for (PartData& part : partData) part.isDismembered = true;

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
    legs->Get<DetachedPart>()->AddHull();  // he may have walked, crawled or fallen
    legs->Get<DetachedPart>()->InitMaterial(skinnedMeshRenderer->SharedMaterial());
    constexpr float kTopples = 9;  // radians a second
    legs->Get<RigidBody>()->ApplyForce(direction * 400);
    legs->Get<RigidBody>()->SetSpin(Cross(Vec3::Up(), direction) * kTopples);
}

// ---- Cutting

// Each part becomes a piece of its own, but for those of the trunk.
void Dismemberment::DismemberParts(Job& job, const Indices& group, Outcome outcome) {
    for (const std::size_t index : group) {
        const bool isTrunk = IsSpinePart(BoneNameOf(index));
        Dismember(job, {index}, outcome == Outcome::Cut || isTrunk, job.forceSpawnPart || !isTrunk);
    }
    RetireBefore(group.back());
    if (IsSpinePart(BoneNameOf(group.front()))) EnableChestCollider();
}

// One cut at the innermost part takes all as one piece.
void Dismemberment::DismemberPartsGroup(Job& job, const Indices& group, Outcome outcome) {
    const std::string& name = BoneNameOf(group.back());
    RetireBefore(group.back());
    Dismember(job, group, outcome != Outcome::Burst || IsSpinePart(name),
              job.forceSpawnPart || (outcome != Outcome::Gone && !ContainsCI(name, "hipbone")));
}

void Dismemberment::Dismember(Job& job, const Indices& parts, bool hasBlood, bool hasPiece) {
    const std::size_t index = parts.back();
    PartData& part = partData[index];
    const engine::Mesh posed = skinnedMeshRenderer->Posed();
    const Wound wound = WoundAt(index, posed);
    CutOut(mesh->Edit(), index);
    part.isDismembered = true;
    if (hasBlood) PlayGush(part, wound);
    ShowStumps(index);
    if (!hasPiece) return;

    std::string key = engine::Format("detached_part_{0}", job.zombieId);
    for (const std::size_t each : parts) key += engine::Format("_{0}", static_cast<int>(each));
    const Ref<DetachedPart> piece = TakePiece(key, index, posed, wound);
    piece->InitMaterial(matDissolve ? matDissolve : skinnedMeshRenderer->SharedMaterial());
    if (ContainsCI(part.collider->Name(), "head")) piece->SetCountTimeToDespawn(0.1f);
    if (DismemberPartCallback) DismemberPartCallback(*piece);
    job.pieces.push_back(piece);
}

void Dismemberment::CutOut(engine::Mesh& from, std::size_t index) const {
    const CutPlan::Cut& cut = CutAt(index);
    MeshCutting::ApplyDismembermentToMesh(from, cut.faces, cut.anchors, from.Normal(cut.stumpCorner));
}

// Where whole solids come off, the wound lies in their middle and bleeds forward.
Dismemberment::Wound Dismemberment::WoundAt(std::size_t index, const engine::Mesh& posed) const {
    using namespace MeshCutting;
    constexpr float kPlainSize = 0.08f;  // metres, from its middle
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

// A piece has the shape of the first one of its key.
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

// ---- What a wound shows

void Dismemberment::PlayGush(PartData& part, const Wound& wound) {
    constexpr float kBleeds = 2.2f;  // seconds, until its last drop has fallen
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
    if (name.empty() || !bonesPart.insert(name).second) return;
    part.bone = BonePart::Hang(name, part.collider->Object());
    if (const auto skull = part.bone.As<BoneSkullPart>()) skull->InitEyes(eyeType);
}

// A cut further in takes the wounds beyond it along. The ribs stay, and the skull as long as it has a head.
void Dismemberment::RetireBefore(std::size_t index) {
    for (std::size_t i = 0; i < index; ++i) {
        if (GroupOf(i) != GroupOf(index)) continue;
        PartData& part = partData[i];
        part.isDismembered = true;
        EndGush(part);
        if (&part == Chest() || (ContainsCI(BoneNameOf(i), "skull") && !IsLastOfGroup(index))) continue;
        if (const auto stump = std::exchange(part.bone, nullptr)) stump->ForceDissolve();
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
