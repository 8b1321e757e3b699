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

// Projectiles of which the pool gets some copies when the gun is loaded, so that the first shots need none.
struct PooledShot {
    GunType gun;
    const char* path;
    int count;
};
constexpr PooledShot kPooledShots[] = {{GunType::MultiRayLaser, "Effects/EF_Laser_Bullet", 20},
                                       {GunType::RocketLauncher, "Effects/EF_RocketLauncherBullet", 6},
                                       {GunType::ShockWave, "Guns/SoundBreaker/SoundBreaker_Bullet", 4}};

constexpr std::size_t kTintedFlashes = 3;  // "ef1" to "ef3" take the skin's colour, the others keep their own

// Reads a colour such as "255:128:0:255". Any other text gives white, which means "no tint".
Colour ParseFlashColour(std::string_view colorData) {
    return ParseColourData(colorData).value_or(Colour::White()).WithAlpha(1);
}

std::vector<std::string> ColourList(const std::string& text) { return Split(text, "|", EmptyParts::Drop); }

// Whether the gun's light stays on from one shot to the next, and is weaker. This is so for guns that fire
// fast: otherwise they would make their surroundings flash more often than is safe for the player's eyes.
bool ShinesOn(const GunController& gun) {
    constexpr int kMostFlashes = 3;  // in a second
    constexpr int kSecond = 1000;    // milliseconds, like `fireRate`, the time between two shots
    return gun.fireRate * kMostFlashes < kSecond;
}

// `holder` only stores a sound. This plays it on `source`, which the gun can pause and stop.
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
    const float pause = Is(GUNID::FlameThrower) ? 0.04f : 0;  // seconds between two flashes
    // BrokenThor, the lightning gun, has a light of its own.
    if (level >= Level::High && !Is(GUNID::BrokenThor) && Time::Now() - lastTimeLightFX >= pause) {
        SetLightFx(true);
        lastTimeLightFX = Time::Now();
    }
    if (EnviromentFlashEffect && level > Level::Low) FlashSurroundings();
    if (FlashEffect != "none" && BurstEffectOfSkin().empty()) {
        // The name is "ef1" to "ef5". Any other name means the first flash.
        std::size_t index = effectFire.size() - 1;
        while (index > 0 && FlashEffect != "ef" + std::to_string(index + 1)) --index;
        effectFire[index]->Play();
    }
    // When both revolvers fire at once (`isTweenShooting`), the right one also plays the effects of the left.
    if (const auto& side = isTweenShooting || isRightGunShooting ? gunAnim : gunAnimL) {
        side->playFXGunShell();
        if (isUltimateShooting)
            side->playFXShootMagnumUltimate();
        else
            side->playFXShootCustom();
    }
}

// Lights up the surroundings for a moment. A skin with several colours flashes in a random one of them. A
// skin with fewer than two colours leaves the light's colour as it is.
void GunController::FlashSurroundings() {
    const auto splash = EnviromentFlashEffect->Get<EnviromenSplashSetColor>();
    const WeaponSkinRecord* skin = skinIndex > 0 ? CurrentSkin() : nullptr;
    if (const auto colours = ColourList(skin ? skin->flashEffectColor : ""); colours.size() >= 2) {
        const std::string colour = ListExtensions::RandomElement(colours);
        splash->SetColor(colour, gunRecord->FlashEffectColor);
        Get<FlashLightColor>()->SetColor(colour, gunRecord->FlashEffectColor);
    }
    splash->SetPosition();  // to where the player stands
    EnviromentFlashEffect->Play();
}

// Switches off everything below `light`. In spite of the name, the player has no part in this. Nothing calls
// this function.
void GunController::UpdateEnvLightToPlayer(SceneObject& light) {
    for (int i = 0; i < light.ChildCount(); ++i) light.Child(i).SetActive(false);
}

void GunController::SetLightFx(bool active) {
    if (active && OptimizeController::GetCurPerformance() == PerformanceType::LOW) return;
    constexpr float kUsualStrength = 4, kWeaker = 0.3f;
    const bool isElectric = Is(GUNID::AC12) || Is(GUNID::Laser) || Is(GUNID::MultiRayLaser);
    hasLightFx = active;
    lightEffect->SetOn(active);
    lightEffect->SetStrength((gunLightByMission ? gunLightByMission->lightIntensity : kUsualStrength) *
                             (ShinesOn(*this) ? kWeaker : 1));
    lightEffect->SetColour(IsBlasterGun() ? Colour{0.1f, 0.5f, 1}
                           : isElectric   ? Colour{0, 0, 1}
                                          : Colour{1, 0.4f, 0});
}

void GunController::UpdateLightFx() {
    constexpr float kFlash = 0.02f;  // seconds
    // A light that stays on must last a little longer than the time until the next shot.
    const float lasts = ShinesOn(*this) ? 1.5f * static_cast<float>(fireRate) / 1000 : kFlash;
    if (hasLightFx && Time::Now() - lastTimeLightFX >= lasts) SetLightFx(false);
}

void GunController::SetEFShootColor(std::string_view colorData) {
    if (Is(GunType::Bee)) return;  // this gun uses none of these flashes
    const Colour tint = ParseFlashColour(colorData);
    for (std::size_t i = 0; i < std::min(kTintedFlashes, effectFire.size()); ++i) {
        const ParticleEffect& own = *effectFire[i]->Played();
        if (tint == Colour::White())  // no tint: the flash keeps its own colours
            effectFire[i]->SetColours(own.colour, own.otherColour);
        else
            effectFire[i]->SetColours(tint.WithAlpha(own.colour.a), tint.WithAlpha(own.otherColour.a));
    }
}

// The name of the effect that replaces the muzzle flash. Most skins have none, and give an empty text.
std::string GunController::BurstEffectOfSkin() const {
    if (skinIndex <= 0) return {};
    return EventStatics::OfSkin(*EventStatics::BurstEffectInfo,
                                ConfigManager::instance()->configItem()->GetPicNameFromID(gunID), skinIndex);
}

void GunController::BulletBurstEffect(Vec3 des) {
    const std::string name = BurstEffectOfSkin();
    if (const auto burst = name.empty() ? nullptr : EffectPoolManager::instance()->SpawnEff(name)) {
        burst->SetPosition(OBFire().Position());  // at the muzzle
        burst->LookAt(des);
    }
}

// After a shot, the beer skill of some skins sends a bubble to `des`, if its random number allows it.
void GunController::BubbleBulletActive(Vec3 des) {
    if (!ActiveBeerSkill()) return;
    DamageType type;  // GetDamage sets this, but the skill has a type of its own
    playerController->LaunchSkill(DamageType::BeerRush, /*target=*/nullptr, des,
                                  GetDamage(type) * std::trunc(beerDmgRate));
}

void GunController::DoFxOnZombie(Vec3 position) {
    if (CurrentGun) CurrentGun->DoFxBehitOnZombie(position);
}

// Loads and copies the gun's effects in advance, so that the first shots don't make the game stutter.
void GunController::LoadGunEffect(const ItemConfig& item, int skin) {
    const UpgradeWeaponRecord* stats =
        ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(item.idItem, /*level=*/1);
    const GunType type = stats ? GunType{stats->gunType} : GunType::Unknown;
    const auto prepare = [](const std::string& effect, int count) {
        EffectPoolManager::instance()->InitEff(effect, count, /*permanent=*/false);
    };
    constexpr int kSeekers = 20, kLightnings = 35, kFlames = 20, kBursts = 10;
    // The seekers are the bullets of the AC12, which find their target by themselves. A skin can have several
    // kinds, of which only the first is prepared.
    if (type == GunType::AutoAim) FillPool(SeekersOf(item.picName, skin).front(), kSeekers);
    if (type == GunType::Lightning) prepare(strEffectLighting, kLightnings);
    if (type == GunType::Flame) prepare("Effects/EF_Flame", kFlames);
    for (const auto& [kind, path, count] : kPooledShots)
        if (type == kind) FillPool(Template::Named(path), count);
    if (type == GunType::Blaster) LoadGameObjBlasterNeeded();
    const std::string burst = EventStatics::OfSkin(*EventStatics::BurstEffectInfo, item.picName, skin);
    if (skin > 0 && !burst.empty()) prepare(burst, kBursts);
}

// ---- Trails

void GunController::SetUpTrails() {
    const auto trailOf = [](const Ref<GunAnimEvent>& model, const Ref<Eff_BulletTrail>& usual) {
        const auto replacement = model ? model->Get<GunTrailOverride>() : nullptr;
        return replacement ? replacement->eff_BulletTrail : usual;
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

// With `isDefault` the trails get their usual colour, and `colour` is ignored.
void GunController::SetBulletTrailColor(const Colour& colour, bool isDefault) {
    for (const auto& trail : {bulletTrail, bulletTrailL})
        if (trail && isDefault)
            trail->SetDefaultColor();
        else if (trail)
            trail->SetColor(colour);
}

// Without `isDefault` the trails keep the colour that was set last, even if a skill has set it.
void GunController::RestoreBulletTrailColor(bool isDefault) {
    for (const auto& trail : {bulletTrail, bulletTrailL})
        if (trail && isDefault)
            trail->SetDefaultColor();
        else if (trail)
            trail->RestoreColor();
}

// ---- The pool

SpawnPool& GunController::spawnPool() { return SpawnPool::Named("TrailEffect"); }

Ref<SceneObject> GunController::PoolSpawn(const TemplateRef& baseObj, Vec3 position) {
    if (!baseObj) return nullptr;
    const auto spawned = spawnPool().Spawn(baseObj, position);
    // An object that only stays for some time goes back to this pool by itself.
    if (const auto timed = spawned->Get<DestroyThisTimed>()) timed->spawnPool = spawnPool();
    return spawned;
}

// Makes `count` copies out of the player's sight, and puts them into the pool.
void GunController::FillPool(const TemplateRef& original, int count) {
    constexpr Vec3 kOutOfSight{0, -1000, 0};
    std::vector<Ref<SceneObject>> copies;
    for (int i = 0; original && i < count; ++i) copies.push_back(PoolSpawn(original, kOutOfSight));
    for (const auto& copy : copies) Despawn(*copy);
}

void GunController::Despawn(SceneObject& object, bool assignParent) {
    SpawnPool& pool = spawnPool();
    if (assignParent) object.SetParent(&pool.Object());
    if (pool.IsSpawned(object))
        pool.GiveBack(object);
    else
        object.Destroy();
}

// ---- Sounds. With `UseOptSound` the gun is a special one that makes its own sounds, and the first five
// functions do nothing.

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

// `effectID` is an EffectID.
void GunController::PlaySoundLoop(int effectID) {
    gunAudioSource->Stop();
    gunAudioSource->SetClip(
        SoundManager::instance()->GetFreeAudioClip(DUtil::GetPathEffByID(EffectID{effectID})));
    gunAudioSource->SetLooping(true);
    gunAudioSource->Play();  // even if sounds are off, because the player may switch them on during the loop
}

void GunController::StopSound() { gunAudioSource->Stop(); }
void GunController::PauseGunSound() { gunAudioSource->Pause(); }
void GunController::UnpauseSound() { gunAudioSource->Resume(); }

void GunController::SetupSound(SoundPalette* soundPalette, SceneObject* soundHolder) {
    _previoursSoundPalette = std::exchange(_soundPalette, soundPalette);
    // Special guns always bring an object for their sounds.
    if (!soundHolder) return log::Error("check this");
    soundHolder->SetParent(&playerController->Object());  // so that sounds go on when the gun is put away
}

void GunController::Playsound(const std::string& soundName, Vec3 position, float pitch, bool loop,
                              float fadeDuration, float volume) {
    if (_soundPalette && playerController->IsMain() && !GameHub::instance()->IsGameEnd())
        _soundPalette->PlaySoundHandler(soundName, {position, pitch, loop, fadeDuration, volume});
}

void GunController::PlaySoundDuration(const std::string& soundName, Vec3 position, float pitch, bool loop,
                                      float fadeDuration, float volume, float playTime, float playFadeTime) {
    if (_soundPalette && playerController->IsMain())
        _soundPalette->PlaySoundInTimeOverrideHandler(soundName,
                                                      {position, pitch, loop, fadeDuration, volume},
                                                      /*overrideVolume=*/false, playTime, playFadeTime);
}

void GunController::StopSound(const std::string& soundName, float fadeDuration) {
    if (!_soundPalette || !playerController->IsMain()) return;
    for (const auto& palette : {_soundPalette, _previoursSoundPalette})
        if (palette) palette->StopSoundHandler(soundName, fadeDuration);
}

void GunController::OnShowUI(bool isShow) {
    if (isShow) {
        soundReload->Pause();
        if (IsBrokenThorActive()) brokenThor->Sound.PauseGunSound();
    } else {
        soundReload->Resume();
        if (IsBrokenThorActive()) brokenThor->Sound.UnpauseSound();
    }
    if (sawOnGun) sawOnGun->HoldSound(isShow);
    if (!IsBlasterGun()) return;
    if (isShow)
        PauseGunSound();
    else
        UnpauseSound();
    ActiveConvergenceFx(!isShow && BlasterXdmgStatus());  // the glow of a charged blaster
}

}  // namespace Orvale
