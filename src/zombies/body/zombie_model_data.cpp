#include "zombies/body/zombie_model_data.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "game/helpers/utils.h"
#include "zombies/zombie_base.h"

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

bool HasVariants(ZombieModel model) { return IsOneOf(model, {ZombieModel::Beggar, ZombieModel::Worker}); }

}  // namespace

ZombieModelData::~ZombieModelData() = default;

bool ZombieModelData::Dissolves(ZombieModel model) {
    using enum ZombieModel;
    return !IsOneOf(model,
                    {Boomer, Scientist, Toad, HazmatBurn, Beetle, Gecko, ParasiteNew, HazmatInfernoNew});
}

// A model leaves out detail with the distance by itself, so every kind has the one level.
void ZombieModelData::InitZombieModel(ZombieModel model) {
    availableLODs.try_emplace(model, std::vector{ModelLOD::Hi});
}

bool ZombieModelData::SupportLOD(ZombieModel model, ModelLOD lod) const {
    const auto levels = availableLODs.find(model);
    return levels != availableLODs.end() && std::ranges::count(levels->second, lod) > 0;
}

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
        const auto mesh =
            Utils::FindChildByName(&zombie.Object(), GetMeshName(model, lod, status, zombie.randomMeshIndex));
        if (!mesh) continue;
        mesh->SetLocalPosition({});
        mesh->SetActive(true);
        meshes.push_back(mesh);
    }
    zombie.PrepairMesh(meshes, status);
    if (!meshes.empty() && HasVariants(model)) zombie.RandomTexture();
}

const engine::Ref<engine::Material>& ZombieModelData::DissolveMat() {
    if (!_dissolveMat)
        _dissolveMat = engine::Assets::Load<engine::Material>("Zombies/ZombieAsset/M_BumpedDissolve");
    return _dissolveMat;
}

}  // namespace Orvale
