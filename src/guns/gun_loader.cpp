#include "guns/gun_loader.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/scene/template.h"
#include "loading/bundle_util.h"
#include "terms/gun_id.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr std::string_view kNoClip = "None";  // what the tables say where a gun has no clip

WrapMode WrapModeOf(GunAnimIdx animIdx) {
    using enum GunAnimIdx;
    const bool loops = animIdx == HandIdle || animIdx == HandShootIdle || animIdx == GunIdle ||
                       animIdx == GunShootIdle || animIdx == AnimCamShot;
    return loops ? WrapMode::Loop : WrapMode::Once;
}

Ref<SceneObject> MakeModel(const std::string& name, const std::string& suffix) {
    TemplateRef model = Template::Named(name + suffix);
    if (!model) model = BundleUtil::GetGunModelFromGunBundle(name, suffix);
    return model ? model->Clone() : nullptr;
}

void AddEndEvent(Clip& clip, GunAnimIdx animIdx, float seconds) {
    clip.AddEvent({std::max(seconds, 0.0f) / clip.Length(), "EndHandAnimationEvt", Value(Index(animIdx))});
}

}  // namespace

void GunAnimData::AddClip(const Ref<Clip>& further) {
    if (!IsOneOf(further, clips)) clips.push_back(further);
}

bool GunAnimData::ClipContains(std::string_view name) const {
    return std::ranges::any_of(clips, [&](const Ref<Clip>& further) { return further->Name() == name; });
}

GunLoader::GunLoader(int id, bool formainplayer)
    : gunID(id),
      configAnim(ConfigManager::instance()->configWeaponAnim()->GetConfigGunByID(id)),
      fullModelAnimRecord(ConfigManager::instance()->configGunFullModelAnim()->GetConfigGunByID(id)) {
    if (configAnim) {
        if (!LoadModels()) return;
        SoundManager::instance()->InitSoundGunAtLoad(*configAnim);
        FlashEffect = configAnim->FlashEffect;
        if (formainplayer)
            LoadHandClips();
        else
            LoadBodyClips();
        isShoot3Steps = handAnim.contains(GunAnimIdx::HandShootIdle);
        LoadGunClips();
        // Nothing plays these clips, so it doesn't matter that two of them are the same.
        Add(grenadeAnim, {{GunAnimIdx::ThrowGrenadeStart, "Grenades/Anim_Grenades/ThrowGrenade_Begin_0001"},
                          {GunAnimIdx::ThrowGrenadeIdle, "Grenades/Anim_Grenades/ThrowGrenade_End_0001"},
                          {GunAnimIdx::ThrowGrenadeEnd, "Grenades/Anim_Grenades/ThrowGrenade_End_0001"}});
        LoadCameraClips();
    }
    Loaded = true;
}

// ---- Models

bool GunLoader::LoadModels() {
    const bool isDouble = GUNID{gunID} == GUNID::Magnum;
    gunModel = MakeModel(configAnim->modelName, "");
    if (isDouble) gunModelL = MakeModel(configAnim->modelName, "_L");
    const bool isComplete = gunModel && (!isDouble || gunModelL);
    if (!isComplete) DestroyModels();
    for (const auto& model : {gunModel, gunModelL})
        if (model) model->SetActive(false);
    return isComplete;
}

void GunLoader::ShowGun() {
    for (const auto& model : {gunModel, gunModelL})
        if (model) model->SetActive(true);
}

void GunLoader::HideGun(SceneObject& keeper) {
    for (const auto& model : {gunModel, gunModelL}) {
        if (!model) continue;
        model->SetActive(false);
        model->SetParent(&keeper);
    }
}

void GunLoader::DestroyModels() {
    for (const auto& model : {gunModel, gunModelL})
        if (model) model->Destroy();
}

// ---- Clips

void GunLoader::LoadHandClips() {
    using enum GunAnimIdx;
    const GunConfigRecord& row = *configAnim;
    Add(handAnim, {{HandIdle, row.handIdle},
                   {HandShootStart, row.handShootStart},
                   {HandShootIdle, row.handShootIdle},
                   {HandShootEnd, row.handShootEnd},
                   {HandReload, row.handReload},
                   {HandChangeGunUp, row.handChangeGunUp},
                   {HandChangeGunDown, row.handChangeGunDown},
                   {HandShootLeft, row.handShootLeft},
                   {HandShootRight, row.handShootRight},
                   {handShootUltimate, row.handShootUltimate},
                   {Revive, "Revive/Revive"}});
}

void GunLoader::LoadBodyClips() {
    using enum GunAnimIdx;
    if (!fullModelAnimRecord) return;
    const GunFullModelAnimationRecord& row = *fullModelAnimRecord;
    Add(handAnim, {{HandIdle, row.animIdle},
                   {HandShootStart, row.animShootStart},
                   {HandShootIdle, row.animShootIdle},
                   {HandShootEnd, row.animShootEnd},
                   {HandReload, row.animReload},
                   {HandThrowGrenadeStart, row.animThrowGrenadeStart},
                   {HandThrowGrenadeIdle, row.animThrowGrenadeIdle},
                   {HandThrowGrenadeEnd, row.animThrowGrenadeEnd},
                   {HandChangeGunUp, row.animGunUp},
                   {HandChangeGunDown, row.animGunDown},
                   {PlayerDead, row.animPlayerDead}});
}

void GunLoader::LoadGunClips() {
    using enum GunAnimIdx;
    const GunConfigRecord& row = *configAnim;
    Add(gunAnim, {{GunIdle, row.gunIdle},
                  {GunShootStart, row.gunShootStart},
                  {GunShootIdle, row.gunShootIdle},
                  {GunShootEnd, row.gunShootEnd},
                  {GunReload, row.gunReload},
                  {GunChangeGunUp, row.gunChangeGunUp},
                  {GunChangeGunDown, row.gunChangeGunDown},
                  {GunShootLeft, row.gunShootLeft},
                  {GunShootRight, row.gunShootRight},
                  {GunShootUltimate, row.gunShootUltimate}});
}

// The camera has clips for the middle and the end of the fire only if the gun has such clips. The lightning
// gun's camera always has them.
void GunLoader::LoadCameraClips() {
    using enum GunAnimIdx;
    Add(camAnim, {{AnimCamShotStart, configAnim->AnimCamShotStart}});
    if (GUNID{gunID} == GUNID::SmokingHorizon) return;  // an exception: this camera only has the first clip
    const bool isBeam = GUNID{gunID} == GUNID::BrokenThor;
    if (isBeam || gunAnim.contains(GunShootIdle)) Add(camAnim, {{AnimCamShot, configAnim->AnimCamShot}});
    if (isBeam || gunAnim.contains(GunShootEnd)) Add(camAnim, {{AnimCamShotEnd, configAnim->AnimCamShotEnd}});
}

void GunLoader::Add(Table& table,
                    std::initializer_list<std::pair<GunAnimIdx, std::string_view>> files) const {
    for (const auto& [animIdx, file] : files)
        if (file != kNoClip) table[animIdx] = LoadAnimData(std::string(file), animIdx);
}

GunAnimData GunLoader::LoadAnimData(const std::string& clipFileName, GunAnimIdx animIdx) const {
    GunAnimData data{.clip = LoadAnim("Guns/" + clipFileName), .wrapMode = WrapModeOf(animIdx), .clips = {}};
    if (!data.clip) {
        log::Warning(ToText(animIdx) + " is null. Guns/" + clipFileName);
        return data;
    }
    // Several guns use the same reload clip. It is stretched to the reload time that the shop shows for this
    // gun.
    const ItemConfig* item = ConfigManager::instance()->configItem()->GetConfigByID(gunID);
    const bool isReload = animIdx == GunAnimIdx::HandReload || animIdx == GunAnimIdx::GunReload;
    if (isReload && item && item->timeReload > 0)
        data.clip = data.clip->Stretched(static_cast<float>(item->timeReload) / 1000);
    const bool isOfHands = animIdx <= GunAnimIdx::handShootUltimate || animIdx == GunAnimIdx::Revive;
    if (isOfHands) AddEndEvent(*data.clip, animIdx, EndEventTime(animIdx, data.clip->Length()));
    return data;
}

Ref<Clip> GunLoader::LoadAnim(const std::string& animName) {
    // Clips that several guns use lie in the folder of the hands: "Guns/Rifle/HandUp" is the file
    // "Animation/Hands/Rifle/HandUp".
    for (const std::string& path : {animName, "Animation/Hands/" + animName.substr(animName.find('/') + 1)})
        if (const auto builtIn = Assets::Load<Clip>(path))
            return builtIn->Stretched(builtIn->Length());  // the same length: this only makes a copy
    if (animName.find(kNoClip) != std::string::npos) return nullptr;
    return BundleUtil::GetGunAnimClipFromGunBundle(animName);
}

// The player can act again a little before a clip is over. So the event comes earlier than the clip's end.
float GunLoader::EndEventTime(GunAnimIdx animIdx, float length) const {
    switch (animIdx) {
        case GunAnimIdx::HandThrowGrenadeEnd:
            return length * 0.49f;
        case GunAnimIdx::HandChangeGunUp:
            return length - 0.05f;
        case GunAnimIdx::HandChangeGunDown:
            return length * (GUNID{gunID} == GUNID::Blaster ? 0.8f : 0.49f);
        case GunAnimIdx::Revive:
            return length - 0.5f;
        default:
            return length - (length > 0.2f ? 0.2f : 0.1f);
    }
}

// Only the static bow loads clips by itself, and these move the gun and not the hands. Such clips need no
// event, so at present no call gets further than the second return.
void GunLoader::AddEventForClip(GunAnimIdx animIdx, bool isUsedIncreaseFireSpeed30Boost,
                                const Ref<Clip>& clip, WrapMode wrapMode) const {
    using enum GunAnimIdx;
    if (!clip) return log::Error("check clip null " + ToText(animIdx));
    clip->SetLoops(wrapMode == WrapMode::Loop);
    if (animIdx > HandChangeGunDown) return;  // for example a clip of the gun

    const float length = clip->Length();
    float time = EndEventTime(animIdx, length);
    if (isUsedIncreaseFireSpeed30Boost && (animIdx == HandShootStart || animIdx == HandShootIdle))
        time -= 0.3f * length;
    if (GUNID{gunID} == GUNID::StaticBow) {
        if (animIdx == HandShootStart) time = length - 0.001f;
        if (animIdx == HandChangeGunUp) time = length - 0.1f;
        if (animIdx == HandReload) time = length - 0.5f;
    }
    AddEndEvent(*clip, animIdx, time);
}

}  // namespace Orvale
