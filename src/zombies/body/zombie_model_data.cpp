#include "zombies/body/zombie_model_data.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/data/resources.h"
#include "engine/render/detail_group.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/utils.h"
#include "terms/d_layer.h"
#include "terms/model_status.h"
#include "zombies/cuts/detached_part.h"
#include "zombies/cuts/mesh_cutting.h"
#include "zombies/cuts/mesh_dynamic_cutting.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

namespace {

std::string_view MeshPrefix(ZombieModel model) {
    using enum ZombieModel;
    static const std::map<ZombieModel, std::string_view> PREFIX{{Homeless, "ZM_Cutoff"},
                                                                {CrawlCeiling, "Zombie_0006_Mesh"},
                                                                {Rocky, "Z_Boss"},
                                                                {Machinist, "ZM002_Cutoff"},
                                                                {Desmodus, "Zombie_0006_Mesh"},
                                                                {Crocodile, "ZM003_Cutoff"},
                                                                {Police, "Z_M_04_Cutoff"},
                                                                {Boomer, "Z_Boomer"},
                                                                {Troll, "Z_Troll"},
                                                                {Toad, "Z_Toad"},
                                                                {Butcher, "Z_Butcher"},
                                                                {Scientist, "Z_Scientist"},
                                                                {Chief, "z_chief"},
                                                                {Queen, "z_queen"},
                                                                {GiantSnake, "z_snake"},
                                                                {Singer, "z_singer"},
                                                                {Sailor, "z_sailor"},
                                                                {ButcherWalk, "Z_Butcher"},
                                                                {RockyRaidboss, "Z_Boss"},
                                                                {ChiefRaidboss, "z_chief"},
                                                                {NormalMale, "Z_Male"},
                                                                {NormalFemale, "Z_Female"},
                                                                {Hazmat, "Z_Hazmat"},
                                                                {Athlete, "Z_Athlete"},
                                                                {Beggar, "ZM_Cutoff"},
                                                                {Worker, "ZM_Cutoff"},
                                                                {Screamer, "Z_Screamer"}};
    const auto prefix = PREFIX.find(model);
    return prefix == PREFIX.end() ? "" : prefix->second;
}

// Beggars and workers have several different meshes for each set of lost limbs.
bool HasVariants(ZombieModel model) { return IsOneOf(model, {ZombieModel::Beggar, ZombieModel::Worker}); }

// The folder with the meshes of this level of detail. Empty if the kind has no levels.
std::string FolderOf(ZombieModel model, ModelLOD lod) {
    using enum ZombieModel;
    constexpr std::pair<ZombieModel, const char*> kWithLevels[] = {
        {Homeless, "Homeless"}, {CrawlCeiling, "Spider"}, {Machinist, "Machinist"},
        {Desmodus, "Desmodus"}, {Crocodile, "FatDaddy"},  {Police, "Policeman"},
        {Boomer, "Boomer"},     {Toad, "Toad"},           {Scientist, "Scientist"}};
    constexpr const char* kSuffixes[] = {"", "_M", "_L"};
    for (const auto& [kind, name] : kWithLevels)
        if (kind == model) return std::string("Zombies/ZombieAsset/") + name + kSuffixes[engine::Index(lod)];
    return {};
}

// Shows the enemy with these meshes, one for each level of detail, the finest first.
void ShowMeshes(ZombieBase& zombie, const std::vector<ZombieBase::ObjectRef>& meshes, ModelStatus status) {
    // A level is shown while the enemy takes up at least this part of the picture's height. The last level is
    // shown at any size.
    constexpr float LOD_SIZE[] = {0.18f, 0.15f, 0};
    std::vector<engine::DetailGroup::Level> levels;
    for (const auto& mesh : meshes) {
        levels.push_back({mesh == meshes.back() ? 0 : LOD_SIZE[levels.size()], mesh->Get<engine::Solids>()});
        levels.back().form->SetSkeleton(zombie.Object());
        mesh->SetLocalPosition({});
        mesh->SetActive(true);
    }
    zombie.PrepairMesh(meshes, status);
    if (levels.size() > 1)
        zombie.Object().GetOrAdd<engine::DetailGroup>()->SetLevels(std::move(levels), zombie.Size().y);
    else if (const auto group = zombie.Get<engine::DetailGroup>())
        group->Destroy();
}

}  // namespace

ZombiePartModelData::~ZombiePartModelData() = default;
ZombieModelData::~ZombieModelData() = default;

// At present the result is always {Hi}: `assets` has none of the folders that FolderOf names, because models
// reduce their detail by themselves when they are far away.
std::vector<ModelLOD> ZombieModelData::CheckAvailableLODs(ZombieModel zombieModel) {
    const auto isThere = [zombieModel](ModelLOD lod) {
        const std::string folder = FolderOf(zombieModel, lod);
        return !folder.empty() && !engine::Resources::FilesBelow(folder).empty();
    };
    return std::ranges::all_of(*DSystem::supportedLODs, isThere) ? *DSystem::supportedLODs
                                                                 : std::vector{ModelLOD::Hi};
}

void ZombieModelData::InitZombieModel(ZombieModel model) {
    if (!availableLODs.contains(model)) availableLODs[model] = CheckAvailableLODs(model);
}

bool ZombieModelData::SupportLOD(ZombieModel model, ModelLOD lod) const {
    const auto levels = availableLODs.find(model);
    return levels != availableLODs.end() && IsOneOf(lod, levels->second);
}

// For example "Z_Male_0000_H", or "2_ZM_Cutoff_0000_H" for a kind with variants.
std::string ZombieModelData::GetMeshName(ZombieModel model, ModelLOD lod, ModelStatus status,
                                         int randomMeshIndex) {
    constexpr std::string_view ZOMBIE_QUALITY[] = {"H", "M", "L"};
    const std::string name = engine::Format("{0}_{1:D4}_{2}", MeshPrefix(model), engine::Index(status),
                                            ZOMBIE_QUALITY[engine::Index(lod)]);
    return HasVariants(model) ? engine::Format("{0}_{1}", randomMeshIndex, name) : name;
}

void ZombieModelData::ActivateModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const {
    const auto levels = availableLODs.find(model);
    if (levels == availableLODs.end()) return;
    for (const auto& mesh : zombie.skinnedMesh) mesh->SetActive(false);
    std::vector<ZombieBase::ObjectRef> meshes;
    for (const ModelLOD lod : levels->second) {
        auto mesh =
            Utils::FindChildByName(&zombie.Object(), GetMeshName(model, lod, status, zombie.randomMeshIndex));
        if (!mesh) mesh = zombie.GenerateMissingMesh(status);
        if (mesh) meshes.push_back(mesh);
    }
    ShowMeshes(zombie, meshes, status);
    if (!meshes.empty() && HasVariants(model)) zombie.RandomTexture();
}

void ZombieModelData::LoadModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const {
    const auto levels = availableLODs.find(model);
    if (levels == availableLODs.end()) return;
    std::vector<ZombieBase::ObjectRef> copies;
    for (const ModelLOD lod : levels->second) {
        const auto original =
            Utils::FindChildByName(&zombie.Object(), GetMeshName(model, lod, status, zombie.randomMeshIndex));
        if (!original) continue;
        copies.push_back(engine::SceneObject::Clone(*original, &zombie.Object()));
        copies.back()->SetLayer(engine::Index(DLayer::Zombie));
    }
    if (copies.empty()) return;
    for (const auto& mesh : zombie.skinnedMesh) mesh->SetActive(false);
    ShowMeshes(zombie, copies, status);
}

const engine::Ref<engine::Material>& ZombieModelData::_materialDissolve() {
    if (!matDissolve) matDissolve = engine::Assets::Load<engine::Material>("Materials/Dissolve_TexturCoords");
    return matDissolve;
}

void ZombieModelData::ApplyDissolveMaterial(engine::SceneObject& gameObject) {
    if (const auto solids = gameObject.GetBelow<engine::Solids>()) solids->SetMaterial(_materialDissolve());
}

const engine::Ref<engine::Material>& ZombieModelData::DissolveMat() {
    if (!_dissolveMat)
        _dissolveMat = engine::Assets::Load<engine::Material>("Zombies/ZombieAsset/M_BumpedDissolve");
    return _dissolveMat;
}

engine::Ref<engine::SceneObject> ZombiePartModelData::LoadModel(ZombieModel model, Zombie5Part part,
                                                                ZombieBase& zombie) const {
    const auto body =
        zombie.skinnedMesh.empty() ? zombie.mainMesh : zombie.skinnedMesh.front()->Get<engine::Solids>();
    if (!modelData.contains(model) || !body) return {};
    // The loose limb is what remains of the enemy's own mesh when all other parts are removed.
    using enum Zombie5Part;
    const charactorPart kept{.Head = part == Head,
                             .Body = false,
                             .RightHand = part == HandR,
                             .LeftHand = part == HandL,
                             .RightFoot = part == LegR,
                             .LeftFoot = part == LegL,
                             .Belly = false};
    engine::Mesh mesh = MeshCutting::SelectRegions(
        body->Posed(), MeshDynamicCutting::initThisPart(*body->Shown(), kept, zombie.traits->hasBelly));
    if (mesh.vertices.empty()) return {};
    const engine::Vec3 centre = MeshCutting::GetCenterPoint(mesh, mesh.triangles).point;
    for (auto& vertex : mesh.vertices) vertex.position -= centre;

    const auto piece = DetachedPart::Make("loose_limb", body->Shown()->RigidWith(std::move(mesh)));
    const auto detached = piece->Get<DetachedPart>();
    detached->AddHull();
    detached->InitMaterial(body->SharedMaterial());
    detached->isUsedOnce = true;  // the pool for cut-off parts doesn't take the piece
    piece->SetLayer(engine::Index(DLayer::ZombiePart));
    piece->SetPosition(centre);
    piece->SetActive(true);
    return piece;
}

}  // namespace Orvale
