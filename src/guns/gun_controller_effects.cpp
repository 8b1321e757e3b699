#include "config/config_manager.h"
#include "config/tables/battles/config_mission_gun_light.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/list_extensions.h"
#include "effects/destroy_this_timed.h"
#include "effects/eff_bullet_trail.h"
#include "effects/effect_pool_manager.h"
#include "effects/scenery/colour_data.h"
#include "effects/scenery/enviromen_splash_set_color.h"
#include "effects/scenery/flash_light_color.h"
#include "effects/sound_manager.h"
#include "effects/sound_palette.h"
#include "engine/audio/sound_source.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"
#include "engine/scene/spawn_pool.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "game/performance/optimize_controller.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/gun_anim_event.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "guns/parts/gun_trail_override.h"
#include "guns/saw/saw_bullet_animation.h"
#include "liveops/event_statics.h"
#include "loading/device_info.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"

namespace Orvale {

using namespace engine;

namespace {

// Copies that are ready before the first shot.
struct PooledShot {
    GunType gun;
    const char* path;
    int count;
};
constexpr PooledShot kPooledShots[] = {{GunType::MultiRayLaser, "Effects/EF_Laser_Bullet", 20},
                                       {GunType::RocketLauncher, "Effects/EF_RocketLauncherBullet", 6},
                                       {GunType::ShockWave, "Guns/SoundBreaker/SoundBreaker_Bullet", 4}};

constexpr std::size_t kTintedFlashes = 3;  // the first ones take the skin's colour

// "255:128:0:255"; anything else is white.
Colour ParseFlashColour(std::string_view colorData) {
    return ParseColourData(colorData).value_or(Colour::White()).WithAlpha(1);
}

std::vector<std::string> ColourList(const std::string& text) { return Split(text, "|", EmptyParts::Drop); }

// Each of its shots would make all that is near flash, more often than eyes should bear. So its light stays
// on from shot to shot, and is weaker.
bool ShinesOn(const GunController& gun) {
    constexpr int kMostFlashes = 3;  // a second
    return gun.fireRate * kMostFlashes < 1000;
}

void PlayHeld(SoundSource& source, const Ref<SoundSource>& holder) {
    if (!holder || !holder->Clip()) return;
    source.SetClip(holder->Clip());
    source.Play();
}

}  // namespace

// ---- The muzzle

void GunController::PlayFireEffect(std::string_view FlashEffect) {
    using Level = DeviceInfo::PerformanceLevel;
    const Level level = DeviceInfo::instance()->performanceLevel;
    const float pause = Is(GUNID::FlameThrower) ? 0.04f : 0;
    if (level >= Level::High && !Is(GUNID::BrokenThor) && Time::Now() - lastTimeLightFX >= pause) {
        SetLightFx(true);
        lastTimeLightFX = Time::Now();
    }
    if (EnviromentFlashEffect && level > Level::Low) FlashSurroundings();
    if (FlashEffect != "none" && BurstEffectOfSkin().empty()) {
        std::size_t index = effectFire.size() - 1;
        while (index > 0 && FlashEffect != "ef" + std::to_string(index + 1)) --index;
        effectFire[index]->Play();
    }
    if (const auto& side = isTweenShooting || isRightGunShooting ? gunAnim : gunAnimL) {
        side->playFXGunShell();
        isUltimateShooting ? side->playFXShootMagnumUltimate() : side->playFXShootCustom();
    }
}

void GunController::FlashSurroundings() {
    const auto splash = EnviromentFlashEffect->Get<EnviromenSplashSetColor>();
    const WeaponSkinRecord* skin = skinIndex > 0 ? CurrentSkin() : nullptr;
    if (const auto colours = ColourList(skin ? skin->flashEffectColor : ""); colours.size() >= 2) {
        const std::string colour = ListExtensions::RandomElement(colours);
        splash->SetColor(colour, gunRecord->FlashEffectColor);
        Get<FlashLightColor>()->SetColor(colour, gunRecord->FlashEffectColor);
    }
    splash->SetPosition();
    EnviromentFlashEffect->Play();
}

void GunController::UpdateEnvLightToPlayer(SceneObject& light) {
    for (int i = 0; i < light.ChildCount(); ++i) light.Child(i).SetActive(false);
}

void GunController::SetLightFx(bool active) {
    if (active && OptimizeController::GetCurPerformance() == PerformanceType::LOW) return;
    const bool isElectric = Is(GUNID::AC12) || Is(GUNID::Laser) || Is(GUNID::MultiRayLaser);
    lightEffect->SetOn(hasLightFx = active);
    lightEffect->SetStrength((gunLightByMission ? gunLightByMission->lightIntensity : 4) *
                             (ShinesOn(*this) ? 0.3f : 1));
    lightEffect->SetColour(IsBlasterGun() ? Colour{0.1f, 0.5f, 1}
                           : isElectric   ? Colour{0, 0, 1}
                                          : Colour{1, 0.4f, 0});
}

void GunController::UpdateLightFx() {
    const float lasts = ShinesOn(*this) ? 1.5f * static_cast<float>(fireRate) / 1000 : 0.02f;
    if (hasLightFx && Time::Now() - lastTimeLightFX >= lasts) SetLightFx(false);
}

void GunController::SetEFShootColor(std::string_view colorData) {
    if (Is(GunType::Bee)) return;
    const Colour tint = ParseFlashColour(colorData);
    for (std::size_t i = 0; i < std::min(kTintedFlashes, effectFire.size()); ++i) {
        const ParticleEffect& own = *effectFire[i]->Played();
        if (tint == Colour::White())
            effectFire[i]->SetColours(own.colour, own.otherColour);
        else
            effectFire[i]->SetColours(tint.WithAlpha(own.colour.a), tint.WithAlpha(own.otherColour.a));
    }
}

// Takes the place of the muzzle flash; empty for most skins.
std::string GunController::BurstEffectOfSkin() const {
    if (skinIndex <= 0) return {};
    return EventStatics::OfSkin(*EventStatics::BurstEffectInfo,
                                ConfigManager::instance()->configItem()->GetPicNameFromID(gunID), skinIndex);
}

void GunController::BulletBurstEffect(Vec3 des) {
    const std::string name = BurstEffectOfSkin();
    if (const auto burst = name.empty() ? nullptr : EffectPoolManager::instance()->SpawnEff(name)) {
        burst->SetPosition(OBFire().Position());
        burst->LookAt(des);
    }
}

void GunController::BubbleBulletActive(Vec3 des) {
    if (!ActiveBeerSkill()) return;
    DamageType type;
    playerController->LaunchSkill(DamageType::BeerRush, nullptr, des,
                                  GetDamage(type) * std::trunc(beerDmgRate));
}

void GunController::DoFxOnZombie(Vec3 position) {
    if (CurrentGun) CurrentGun->DoFxBehitOnZombie(position);
}

// So that the first shots have nothing to load or to make.
void GunController::LoadGunEffect(const ItemConfig& item, int skin) {
    const UpgradeWeaponRecord* stats =
        ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(item.idItem, 1);
    const GunType type = stats ? GunType{stats->gunType} : GunType::Unknown;
    if (type == GunType::AutoAim) FillPool(SeekersOf(item.picName, skin).front(), 20);
    if (type == GunType::Lightning) EffectPoolManager::instance()->InitEff(strEffectLighting, 35, false);
    if (type == GunType::Flame) EffectPoolManager::instance()->InitEff("Effects/EF_Flame", 20, false);
    for (const auto& [kind, path, count] : kPooledShots)
        if (type == kind) FillPool(Template::Named(path), count);
    if (type == GunType::Blaster) LoadGameObjBlasterNeeded();
    const std::string burst = EventStatics::OfSkin(*EventStatics::BurstEffectInfo, item.picName, skin);
    if (skin > 0 && !burst.empty()) EffectPoolManager::instance()->InitEff(burst, 10, false);
}

// ---- Trails

void GunController::SetUpTrails() {
    const auto trailOf = [](const Ref<GunAnimEvent>& model, const Ref<Eff_BulletTrail>& usual) {
        const auto own = model ? model->Get<GunTrailOverride>() : nullptr;
        return own ? own->eff_BulletTrail : usual;
    };
    bulletTrail = trailOf(gunAnim, cacheBulletTrail);
    bulletTrailL = trailOf(gunAnimL, cacheBulletTrailL);
    const WeaponSkinRecord* skin = skinIndex > 0 ? CurrentSkin() : nullptr;
    const auto colours = ColourList(skin ? skin->bulletTrailColor : "");
    const std::string colorData = colours.empty() ? "" : colours.front();
    bulletTrail->SetColor(std::string_view(colorData));
    bulletTrailL->SetColor(std::string_view(colorData));
    SetEFShootColor(colorData);
    if (Is(GunType::AutoAim))
        myTrail = SeekersOf(ConfigManager::instance()->configItem()->GetPicNameFromID(gunID), skinIndex);
}

void GunController::SetBulletTrailColor(const Colour& colour, bool isDefault) {
    for (const auto& trail : {bulletTrail, bulletTrailL})
        if (trail) isDefault ? trail->SetDefaultColor() : trail->SetColor(colour);
}

void GunController::RestoreBulletTrailColor(bool isDefault) {
    for (const auto& trail : {bulletTrail, bulletTrailL})
        if (trail) isDefault ? trail->SetDefaultColor() : trail->RestoreColor();
}

// ---- The pool

SpawnPool& GunController::spawnPool() { return SpawnPool::Named("TrailEffect"); }

Ref<SceneObject> GunController::PoolSpawn(const TemplateRef& baseObj, Vec3 position) {
    if (!baseObj) return nullptr;
    const auto spawned = spawnPool().Spawn(baseObj, position);
    if (const auto timed = spawned->Get<DestroyThisTimed>()) timed->spawnPool = spawnPool();
    return spawned;
}

void GunController::FillPool(const TemplateRef& original, int count) {
    std::vector<Ref<SceneObject>> copies;
    for (int i = 0; original && i < count; ++i) copies.push_back(PoolSpawn(original, {0, -1000, 0}));
    for (const auto& copy : copies) Despawn(*copy);
}

void GunController::Despawn(SceneObject& object, bool assignParent) {
    SpawnPool& pool = spawnPool();
    if (assignParent) object.SetParent(&pool.Object());
    pool.IsSpawned(object) ? pool.GiveBack(object) : object.Destroy();
}

// ---- Sounds

void GunController::PlaySoundShoot() {
    if (!UseOptSound) SoundManager::instance()->GunShoot(this);
}
void GunController::PlaySoundShootStart() {
    if (!UseOptSound) SoundManager::instance()->GunShootStart(this);
}
void GunController::PlaySoundShootEnd() {
    if (!UseOptSound) SoundManager::instance()->GunShootEnd(this);
}
void GunController::PlayReloadSound() {
    if (!UseOptSound) PlayHeld(*soundReload, SoundManager::instance()->GunReload(this));
}
void GunController::PlayLoadSound() {
    if (!UseOptSound) PlayHeld(*soundChangeGun, SoundManager::instance()->GunLoad(this));
}

void GunController::PlaySoundLoop(int effectID) {
    gunAudioSource->Stop();
    gunAudioSource->SetClip(
        SoundManager::instance()->GetFreeAudioClip(DUtil::GetPathEffByID(EffectID{effectID})));
    gunAudioSource->SetLooping(true);
    gunAudioSource->Play();  // also with sounds off: they may be switched on while he holds the gun
}

void GunController::StopSound() { gunAudioSource->Stop(); }
void GunController::PauseGunSound() { gunAudioSource->Pause(); }
void GunController::UnpauseSound() { gunAudioSource->Resume(); }

void GunController::SetupSound(SoundPalette* soundPalette, SceneObject* soundHolder) {
    _previoursSoundPalette = std::exchange(_soundPalette, soundPalette);
    if (!soundHolder) return log::Error("check this");
    soundHolder->SetParent(&playerController->Object());  // to sound on when its gun is put away
}

void GunController::Playsound(const std::string& soundName, Vec3 position, float pitch, bool loop,
                              float fadeDuration, float volume) {
    if (_soundPalette && playerController->IsMain() && !GameHub::instance()->IsGameEnd())
        _soundPalette->PlaySoundHandler(soundName, {position, pitch, loop, fadeDuration, volume});
}

void GunController::PlaySoundDuration(const std::string& soundName, Vec3 position, float pitch, bool loop,
                                      float fadeDuration, float volume, float playTime, float playFadeTime) {
    if (_soundPalette && playerController->IsMain())
        _soundPalette->PlaySoundInTimeOverrideHandler(
            soundName, {position, pitch, loop, fadeDuration, volume}, false, playTime, playFadeTime);
}

void GunController::StopSound(const std::string& soundName, float fadeDuration) {
    if (!_soundPalette || !playerController->IsMain()) return;
    for (const auto& palette : {_soundPalette, _previoursSoundPalette})
        if (palette) palette->StopSoundHandler(soundName, fadeDuration);
}

void GunController::OnShowUI(bool isShow) {
    isShow ? soundReload->Pause() : soundReload->Resume();
    if (IsBrokenThorActive()) isShow ? brokenThor->Sound.PauseGunSound() : brokenThor->Sound.UnpauseSound();
    if (sawOnGun) sawOnGun->HoldSound(isShow);
    if (!IsBlasterGun()) return;
    isShow ? PauseGunSound() : UnpauseSound();
    ActiveConvergenceFx(!isShow && BlasterXdmgStatus());
}

}  // namespace Orvale
