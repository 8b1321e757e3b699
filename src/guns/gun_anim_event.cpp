#include "guns/gun_anim_event.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "core/is_one_of.h"
#include "effects/beams/jagged_line.h"
#include "effects/eff_bullet_trail.h"
#include "effects/scenery/colour_data.h"
#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/performance/optimize_controller.h"
#include "guns/gun_controller.h"
#include "guns/parts/magnum_component_animation.h"
#include "guns/skin_attachment.h"
#include "liveops/event_statics.h"
#include "loading/bundle_util.h"
#include "loading/device_info.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GunAnimEvent, customPosFire, SpecialTrans, gunMesh, Cube, ortherMeshs, CifiEffects, BodyEffects,
         MagEffect, effectGunShell, effectFlameThrowerFire, effRocketLaunch, effectUltimateMagnum, Fxs, GoFxs)

namespace {

void Switch(const Ref<ParticleSystem>& effect, bool on) {
    if (!effect) return;
    if (on)
        effect->Play();
    else
        effect->Stop();
}

}  // namespace

void GunAnimEvent::OnSceneStart() {
    if (!gunController) return;  // the model is only shown, and nobody shoots with it
    WearSkin(ConfigManager::instance()->configItem()->GetPicNameFromID(gunController->gunID),
             gunController->skinIndex);
    if (effectFlameThrowerFire) SetupParticleByDevice(*effectFlameThrowerFire);
    cachedFXShot = SpawnFXShoot("");
    if (gunController->isDoubleGun()) cachedFXShotUltimate = SpawnFXShoot("_Ultimate");
}

// A skin can bring a glow (`CifiEffects`), charms, other materials for the meshes `gunMesh` and `Cube`, and
// an effect on the gun's body. A path that begins with "DataEvents" leads into a bundle.
void GunAnimEvent::WearSkin(const std::string& picName, int skin) {
    if (CifiEffects) {
        const std::string folder = EventStatics::Lists(*EventStatics::CifiEffectInfo, picName, skin)
                                       ? "DataEvents"
                                       : "Guns/" + picName + "/Skins/CifiEffects";
        TemplateRef glow = BundleUtil::LoadGameObject(Format("{0}/{1}", folder, skin));
        // Skins without a glow of their own have this one.
        if (!glow) glow = BundleUtil::LoadGameObject("Guns/AC12/Skins/CifiEffects/0");
        if (glow) glow->Clone(CifiEffects.Get());
    }
    if (skin <= 0) return;

    if (!DeviceInfo::isLowDeviceAndroid()) HangCharms(picName, skin);
    if (gunMesh && gunMesh->SharedMaterial()) {
        const std::string& path = gunMesh->SharedMaterial()->Path();
        const std::string name = Format("DataEvents/{0}_{1}", path.substr(path.rfind('/') + 1), skin);
        if (const auto material =
                BundleUtil::LoadMaterial(name, /*loadFromAB=*/false, Format("{0}_{1}", picName, skin))) {
            gunMesh->SetMaterial(material);
            for (const auto& mesh : ortherMeshs) mesh->SetMaterial(material);
        }
    }
    if (Cube) {
        const char* folder =
            EventStatics::Lists(*EventStatics::CubeBulletInfo, picName, skin) ? "DataEvents" : "Effects";
        if (const auto material = BundleUtil::LoadMaterial(Format("{0}/Mat_EF_AC13_{1}", folder, skin)))
            Cube->SetMaterial(material);
    }
    ColourLightning(EventStatics::OfSkin(*EventStatics::SoundBreakerLightInfo, picName, skin));
    const std::string body = EventStatics::OfSkin(*EventStatics::BodyEffectInfo, picName, skin);
    if (!BodyEffects || body.empty() || DeviceInfo::isLowDeviceAndroid()) return;
    TemplateRef effect = BundleUtil::LoadGameObject(body);
    if (!effect) effect = Template::Named("Effects/" + body);
    if (effect) effect->Clone(BodyEffects.Get());
}

// Some skins recolour the lightning on the SoundBreaker. `info` is "texture;r:g:b", or empty for other skins.
void GunAnimEvent::ColourLightning(const std::string& info) const {
    constexpr const char* kOpaque = ":255";
    const SceneObject* model = BodyEffects ? BodyEffects->Parent() : nullptr;
    const auto lightning = model ? model->Find("GunLightEF/EF_LightingEffect_0001") : nullptr;
    const auto parts = Split(info, ";");
    const auto colour = parts.size() == 2 ? ParseColourData(parts[1] + kOpaque) : std::nullopt;
    if (lightning && colour)
        lightning->Get<JaggedLine>()->Recolour(*colour, BundleUtil::LoadTexture(parts[0]));
}

// The charms are no children of the gun. Otherwise the gun would carry their physical bodies along, and they
// would not swing.
void GunAnimEvent::HangCharms(const std::string& picName, int skin) {
    const std::string names = EventStatics::OfSkin(*EventStatics::SkinAttachmentInfo, picName, skin);
    for (const std::string& name : Split(names, "|", EmptyParts::Drop)) {
        const TemplateRef charms = BundleUtil::LoadGameObject(name, Format("{0}_{1}", picName, skin));
        if (!charms) continue;
        for (const auto& attachment : charms->Clone()->GetAllBelow<SkinAttachment>()) {
            attachment->Init(Muzzle());
            AddSkin(*attachment);
        }
    }
}

void GunAnimEvent::AddSkin(SkinAttachment& attachment) {
    if (!IsOneOf(Ref(attachment), skinAttachments)) skinAttachments.push_back(attachment);
}

void GunAnimEvent::AddFireForce() {
    for (const auto& attachment : skinAttachments) attachment->AddRandomForce();
}

void GunAnimEvent::ShowAttachments(bool show) {
    for (const auto& attachment : skinAttachments)
        if (attachment)
            attachment->SetActive(show);  // the end of the scene may have destroyed the charm first
}

void GunAnimEvent::OnDestroy() {
    for (const auto& attachment : skinAttachments)
        if (attachment) attachment->Object().Root().Destroy();
}

Ref<ParticleSystem> GunAnimEvent::SpawnFXShoot(const std::string& suffix) const {
    const GunConfigRecord& row = *gunController->gunRecord;
    const bool isLow =
        OptimizeController::GetCurPerformance() == PerformanceType::LOW && !row.fxShotLowProfile.empty();
    const auto flash = Template::Named("Effects/Gun/Fx_Shot/" +
                                       (isLow ? row.fxShotLowProfile : row.fxShotHighProfile) + suffix);
    if (!flash) return nullptr;
    const auto effect = flash->Clone(&Muzzle())->Get<ParticleSystem>();
    effect->Stop();
    effect->Clear();
    return effect;
}

void GunAnimEvent::SetupParticleByDevice(ParticleSystem& effect) {
    const PerformanceType device = OptimizeController::GetCurPerformance();
    const int maxParticle = device == PerformanceType::LOW ? 20 : device == PerformanceType::MEDIUM ? 40 : 60;
    constexpr bool kWithInactive = true;
    for (const auto& system : effect.Object().GetAllBelow<ParticleSystem>(kWithInactive))
        system->SetMost(maxParticle);
}

void GunAnimEvent::HideMesh(bool isHide) {
    for (const auto& mesh : ortherMeshs) mesh->Object().SetActive(isHide);
}

void GunAnimEvent::SetActiveMagEffect(bool active) { Switch(MagEffect, active); }

void GunAnimEvent::SetActiveFX(bool active) {
    for (const auto& effect : Fxs) Switch(effect, active);
    for (const auto& object : GoFxs) object->SetActive(active);
    ActiveFX(active);
}

// Only the flash lies exactly at the muzzle. The muzzle's other children (charms, marks and further muzzles)
// lie beside it, and keep their size.
void GunAnimEvent::SetFlashSize(float times) const {
    SceneObject& muzzle = Muzzle();
    for (int i = 0; i < muzzle.ChildCount(); ++i)
        if (muzzle.Child(i).LocalPosition() == Vec3()) muzzle.Child(i).SetLocalScale(Vec3::One() * times);
}

// Plays the effect on this gun, and also on the left one when both revolvers fire at once.
void GunAnimEvent::PlayOnFiringSides(Effect GunAnimEvent::*effect) const {
    Switch(this->*effect, true);
    if (gunController->isTweenShooting && gunController->gunAnimL)
        Switch((*gunController->gunAnimL).*effect, true);
}

void GunAnimEvent::playFXShootCustom() {
    PlayOnFiringSides(&GunAnimEvent::cachedFXShot);
    if (const auto revolver = Get<MagnumComponentAnimation>()) revolver->StartRotate();
}
void GunAnimEvent::playFXShootMagnumUltimate() { PlayOnFiringSides(&GunAnimEvent::cachedFXShotUltimate); }
void GunAnimEvent::playFXGunShell() { Switch(effectGunShell, true); }
void GunAnimEvent::playFlameThrowerFire() { Switch(effectFlameThrowerFire, true); }
void GunAnimEvent::playeffRocketLaunch() { Switch(effRocketLaunch, true); }
void GunAnimEvent::playFXMagnumUltimate() { Switch(effectUltimateMagnum, true); }

}  // namespace Orvale
