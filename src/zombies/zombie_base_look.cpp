#include "core/is_one_of.h"
#include "core/material_helper.h"
#include "core/util/markup.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"
#include "game/helpers/utils.h"
#include "liveops/event_statics.h"
#include "terms/d_layer.h"
#include "terms/model_status.h"
#include "zombies/body/shadow_controller.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/cuts/cache_mesh_collider.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/cuts/mesh_dynamic_cutting.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Colour, engine::Ref, engine::Solids, engine::Time;

// ---- The shadow

void ZombieBase::InitShadow() {
    shadow = Find("Shadow");
    if (shadow && GameHub::instance()->missiontype() == MissionType::AR) shadow->DestroyNow();
    shadowController = Object().GetBelow<ShadowController>(/*withInactive=*/true);
    shadowRenderer = shadow ? shadow->GetBelow<engine::Visual>(/*withInactive=*/true) : nullptr;
}

void ZombieBase::ActiveShadow(bool isActive) {
    if (shadow) shadow->SetActive(isActive && !hideShadow);
}

void ZombieBase::SetCastShadow(bool cast) {
    for (const Ref<Solids>& mesh : Object().GetAllBelow<Solids>()) mesh->SetCastsShadow(cast);
}

// ---- Models
//
// A classic enemy has a model for each level of detail (LOD). MeshDynamicCutting makes further models from
// it, for bodies that lack some limbs.

void ZombieBase::InitMeshes() {
    randomMeshIndex = engine::RandomSource(Id()).Range(0, maxMeshRandom);
    const ZombieModel model = ZOMBIE_TYPE();
    ZombieModelData& data = *ZombieModelData::instance();
    data.InitZombieModel(model);
    // Beggars and workers have several looks. This enemy gets one of them, which he keeps in later lives.
    const bool picksLook =
        IsOneOf(model, {ZombieModel::Beggar, ZombieModel::Worker}) && !std::exchange(hasRandomTextured, true);
    for (const ModelLOD lod : {ModelLOD::Hi, ModelLOD::Med, ModelLOD::Lo}) {
        const std::string name = data.GetMeshName(model, lod, ModelStatus::Full, randomMeshIndex);
        for (const ObjectRef& variant : lstMesh)
            if (picksLook && variant && variant->Name() == name) variant->SetActive(true);
        const ObjectRef body = Find(name);
        // If the models were made in an earlier battle, the body has another name now.
        const bool isDoneAlready = Find(name + MeshDynamicCutting::kUnused) != nullptr;
        if (!body || isDoneAlready) continue;
        if (!data.SupportLOD(model, lod))
            body->DestroyNow();
        else if (const auto cutting = body->Get<MeshDynamicCutting>())
            cutting->GenerateMeshes(Get<ZombieTraits>()->hasBelly);
        else
            body->SetActive(false);
    }
    if (picksLook) RandomTexture();
}

ZombieBase::ObjectRef ZombieBase::GenerateMissingMesh(ModelStatus index) {
    for (const ModelLOD lod : {ModelLOD::Hi, ModelLOD::Med, ModelLOD::Lo}) {
        const std::string name =
            ZombieModelData::GetMeshName(ZOMBIE_TYPE(), lod, ModelStatus::Full, randomMeshIndex);
        const auto cutting = Find<MeshDynamicCutting>(name + MeshDynamicCutting::kUnused);
        if (cutting && ZombieModelData::instance()->SupportLOD(ZOMBIE_TYPE(), lod))
            return cutting->GenerateMissingMesh(index, traits->hasBelly);
    }
    return {};
}

// Gives all models the texture of the chosen look, and its normal map if there is one.
void ZombieBase::RandomTexture() {
    const auto variant = static_cast<std::size_t>(randomMeshIndex);
    if (variant >= customTextures.size() || !customTextures[variant]) return;
    for (const engine::SceneObject* child : Object().Children()) {
        const Ref<Solids> mesh = child->Get<Solids>();
        if (!mesh) continue;
        engine::Material& material = mesh->OwnMaterial();
        material.Set(GetNameMainTex(), customTextures[variant]);
        if (variant >= customNormalMap.size()) continue;
        // Shaders call their normal map by one of two names.
        const bool usesSecondName = !material.Has(GetNameBumpMap()) && material.Has(GetNameNormapMap());
        material.Set(usesSecondName ? GetNameNormapMap() : GetNameBumpMap(), customNormalMap[variant]);
    }
}

void ZombieBase::PrepairMesh(std::vector<ObjectRef> meshes, ModelStatus modelStt) {
    skinnedMesh = std::move(meshes);
    if (skinnedMesh.empty()) GetSkinnedMeshFromChild();
    for (const ObjectRef& object : skinnedMesh)
        if (object->IsActiveSelf()) RememberTextures(*object->Get<Solids>());

    // A whole body has the shininess of its material, and a damaged body always has the usual shininess.
    constexpr float kUsualShininess = 0.5f;
    const bool isWhole = modelStt == ModelStatus::Full;
    const engine::Material* first =
        replaceSkinMesh.empty() ? nullptr : &replaceSkinMesh.front()->OwnMaterial();
    defaultShininess =
        isWhole && first && first->Has(SHININESS_PROP) ? first->Number(SHININESS_PROP) : kUsualShininess;
    if (!isWhole) SetNormalTex();
}

void ZombieBase::GetSkinnedMeshFromChild() {
    replaceSkinMesh.clear();
    defaultTexs.clear();
    for (const Ref<Solids>& mesh : Object().GetAllBelow<Solids>(/*withInactive=*/true))
        if (mesh->Object().Layer() != engine::Index(DLayer::Equipment)) RememberTextures(*mesh);
}

// Notes the texture to which SetNormalTex returns. Most models have colours instead of a texture. For them,
// the noted texture is empty, and SetNormalTex takes the passing texture away.
void ZombieBase::RememberTextures(Solids& mesh) {
    const bool isNew = defaultTexs.try_emplace(mesh, mesh.OwnMaterial().Texture(GetNameMainTex())).second;
    if (isNew) replaceSkinMesh.push_back(mesh);
}

// ---- Textures and colours that skills put on the body for some seconds

std::string ZombieBase::GetNameMainTex() const {
    return MaterialHelper::ConvertToString(MaterialPropertyEnum::MainTex);
}
std::string ZombieBase::GetNameBumpMap() const {
    return MaterialHelper::ConvertToString(MaterialPropertyEnum::BumpMap);
}
std::string ZombieBase::GetNameNormapMap() const {
    return MaterialHelper::ConvertToString(MaterialPropertyEnum::NormapMap);
}

bool ZombieBase::IsCloth(const engine::Material& material) {
    return material.Shader() && material.Shader()->Name() == "Bumped Specular - ClothColor";
}

void ZombieBase::SetMatProperty(const std::string& matProp, float value) {
    for (const Ref<Solids>& mesh : replaceSkinMesh) mesh->OwnMaterial().Set(matProp, value);
}

void ZombieBase::SetTexture(const Ref<engine::Picture>& tex, float shininess, float timeBackToNormal) {
    if (!canBeChangeTexture()) return;
    isBackToNormalTex = false;
    texTimer = Time::Now() + timeBackToNormal;
    for (const Ref<Solids>& mesh : replaceSkinMesh) mesh->OwnMaterial().Set(GetNameMainTex(), tex);
    SetShininess(shininess);
}

void ZombieBase::SetNormalTex() {
    if (replaceSkinMesh.empty()) GetSkinnedMeshFromChild();
    if (isUsedMatFromCDN) return;
    for (const auto& [mesh, texture] : defaultTexs) mesh->OwnMaterial().Set(GetNameMainTex(), texture);
}

// The dead keep the texture, for example that of ice.
void ZombieBase::UpdateBackToNormalTex() {
    if (isBackToNormalTex || Time::Now() < texTimer || isDead()) return;
    SetNormalTex();
    SetColorCloth();  // the usual colour of the clothes
    SetShininess(defaultShininess);
    isBackToNormalTex = true;
    const auto handler = std::exchange(backToNormalTexHandler, nullptr);
    if (handler) handler(*this);
}

// Bosses always keep their colours.
void ZombieBase::SetColor(Colour colour) {
    if (IsBoss()) return;
    const Colour before = std::exchange(currentCol, colour);
    if (before == colour) return;
    for (const Ref<Solids>& mesh : replaceSkinMesh) mesh->OwnMaterial().Set("_Color", colour);
}

void ZombieBase::SetColor(Colour colour, float timeBackToNormal) {
    isBackToNormalColor = false;
    colorTimer = Time::Now() + timeBackToNormal;
    SetColor(colour);
}

void ZombieBase::UpdateBackToNormalColor() {
    if (isBackToNormalColor || Time::Now() < colorTimer) return;
    SetColor(Colour::White());
    isBackToNormalColor = true;
}

void ZombieBase::SetHighlightColor(const std::string& color) {
    constexpr float kStrength = 0.4f;  // from 0 for no highlight to 1 for this colour alone
    const Colour shine = color.empty() ? Colour::Clear() : DUtil::HexToColor(color).WithAlpha(kStrength);
    for (const Ref<Solids>& mesh : replaceSkinMesh) mesh->OwnMaterial().Set("_FlashColor", shine);
}

// ---- Dissolving of the dead

// Clothes keep their own shader, which can dissolve them, too.
void ZombieBase::DissolveMesh() {
    if (replaceSkinMesh.empty()) return DoDespawn();
    if (std::exchange(isDissolve, true)) return;
    const Ref<engine::Material>& dissolveMat = ZombieModelData::instance()->DissolveMat();
    for (const Ref<Solids>& mesh : replaceSkinMesh) {
        engine::Material& material = mesh->OwnMaterial();
        if (!IsCloth(material)) material.SetShader(dissolveMat->Shader());
        material.Set(GetNameMainTex(), defaultTexs[mesh]);
    }
    countDissolve = TimeDissolve();
    SetDissolve(1);
}

void ZombieBase::SetDissolve(float value) {
    SetMatProperty("_DissolveThreshold", 1 - value);
    for (const auto& cuts : dismemberments) cuts->SetDissolve(value);
    for (const auto& cap : holesCap) cap->SetDissolve(value);
}

void ZombieBase::UpdateDissolve() {
    if (countDissolve <= 0) return;
    countDissolve -= Time::Delta();
    SetDissolve(std::max(countDissolve, 0.0f) / TimeDissolve());
    if (countDissolve <= 0) DoDespawn();
}

void ZombieBase::ResetDissolve() {
    isDissolve = false;
    countDissolve = 0;
    SetNormalTex();
}

// ---- The hat of a season, such as a pumpkin or a winter hat

// Only some of the enemies wear such a hat, chosen at random.
void ZombieBase::ShowHeadPumpkin(bool value, bool setHasPumpkin) {
    if (!isInitPumpkin || !zombieEquipment) return;
    if (value && engine::Random::Range(0, 100) >= EventStatics::PERCENT_PUMPKIN) return;
    zombieEquipment->ActiveEventEquip(value);
    if (value || setHasPumpkin) hasPumpkin = value;
}

void ZombieBase::ShowEffDeadPumpkin() {
    if (hasPumpkin && zombieEquipment->eventHat)
        ZombieEffect::instance()->PlayEffectZombiePumpkin(zombieEquipment->eventHat->Position(),
                                                          LastShotPlayer);
}

void ZombieBase::ShowEffDeadHeadshotNoelHat() {
    if (hasPumpkin && zombieEquipment->eventHat)
        ZombieEffect::instance()->PlayEffectSnowHeadShot(zombieEquipment->eventHat->Position(),
                                                         LastShotPlayer);
}

}  // namespace Orvale
