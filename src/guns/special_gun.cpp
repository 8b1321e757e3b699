#include "guns/special_gun.h"

#include <algorithm>

#include "battle/gun_hits.h"
#include "core/util/geometry.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/sound_palette.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "game/events/gun_events.h"
#include "game/events/zombie_events.h"
#include "game/game_hub.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SpecialGun, posFire, muzzelFx, audioClips, mixerGroup, camTargetFov, camTargetPosZ, camAnimSpeed,
         killAngle, killForce)

void SpecialGun::Init(PlayerController* player, float fireRate, int gunId) {
    GunBase::Init(player, fireRate, gunId);
    _isFiring = false;
    camFovShiftValue = 0;
    if (muzzelFx) muzzelFx->Stop();
    if (!player) return;
    // The gun may change its damage (GunController::DamageModifier), and makes its own sounds.
    gun->HaveDamageModifier = gun->UseOptSound = true;
    if (!player->IsMain()) return;
    gun->CameraController->SetDefaultCam(kDefaultFov);
    SetUpSounds();
}

void SpecialGun::SetUpSounds() {
    constexpr int kChannels = 40, kMostAtOnce = 30;  // sounds at a time: of all clips, and of one clip
    if (!soundHolder) {
        soundHolder = SceneObject::Create("SoundPallete", &_player->Object());
        const auto palette = soundHolder->Add<SoundPalette>();
        palette->Init(kChannels, kMostAtOnce, Clips(), mixerGroup);
        palette->SetupForBattle();
    }
    gun->SetupSound(Palette(), soundHolder.Get());
}

void SpecialGun::OnEnable() {
    GameHub::Events().AddEventHandler<&SpecialGun::OnGunStatusChange>(this);
    GameHub::Events().AddEventHandler<&SpecialGun::OnZombieDead>(this);
}

// The gun can be put away in the middle of its fire, so whatever it does to the view and the sounds ends
// here.
void SpecialGun::OnDisable() {
    GameHub::Events().RemoveEventHandler<&SpecialGun::OnGunStatusChange>(this);
    GameHub::Events().RemoveEventHandler<&SpecialGun::OnZombieDead>(this);
    if (!gun || !_player || !playerCamera) return;
    if (_isFiring) StopFire();
    if (_player->IsMain()) gun->CameraController->StopShaking();
    RestView();
}

void SpecialGun::RestView() {
    if (_player->IsMain()) gun->RestView();
}

void SpecialGun::OnFrame() {
    if (!gun || !gunConfig) return;       // the gun is only shown, as in the armoury
    if (!MainUIEvent::Current()) return;  // the battle is being left
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM) return RestView();  // a pause
    using enum TwoHandStatus;
    if (_isFiring && gun->handStatus != ShootStart && gun->handStatus != ShootIdle) StopFire();
    UpdateGun();
    if (_player->IsMain()) UpdateView();
}

void SpecialGun::UpdateView() {
    const float step = camAnimSpeed * Time::Delta();
    camFovShiftValue = Clamp01(camFovShiftValue + (HoldsPose() ? step : -step));
    gun->ShiftView(camFovShiftValue, camTargetFov, {0, 0, camTargetPosZ});
}

// ---- Shots

void SpecialGun::Fire(Vec3, Vec3, bool&, Orvale::GunType, bool freezeBySkin, bool isPowerBullet) {
    _isFiring = true;
    isfreezebyskin = freezeBySkin;
    powerFirstBullet = isPowerBullet;
}

void SpecialGun::StopFire() { _isFiring = false; }

double SpecialGun::BoostedDamage() const {
    const CardEquipmentBehavior& cards = *gun->cardEquipment;
    const double byCards = cards.IsAddDamage() ? cards.multiplyDamage : 1;
    return CheatManager::Instance()->GetDamage(*_player) * std::max(gun->DamageRate, 1.0f) * byCards;
}

std::vector<BulletHit> SpecialGun::Trace(Vec3 from, Vec3 to, int limit, bool isArmorPiercing) const {
    return DUtil::HitsAlong(from, to, gunConfig->radiusCast, limit, isArmorPiercing);
}

bool SpecialGun::HitPart(const BulletHit& hit, Vec3 from, Vec3 to) {
    const auto part = hit.hitObject ? hit.hitObject->Get<ZombiePartDetectOnHit>() : nullptr;
    if (!part) return false;
    MainUIEvent::Current()->BulletHitZombie(*_player, Orvale::GunType{GunType()}, part.Get(), hit.hitPosition,
                                            to, from, /*alreadyHit=*/nullptr, gunConfig->trailSize,
                                            /*order=*/0, isfreezebyskin, /*fromGun=*/true,
                                            /*dameDealer=*/nullptr, powerFirstBullet, hit.normal);
    return true;
}

void SpecialGun::BulletHitEnvr(PlayerController& player, const BulletHit& hit, Orvale::GunType gunType,
                               float trailSize, float raycastLength, int order) {
    MainUIEvent::Current()->BulletFreeHit(player, hit, gunType, trailSize, raycastLength, order);
}

// ---- The enemies whom this gun kills

void SpecialGun::OnZombieDead(const ZombieDeadEvent& event) {
    const bool isKilledBySkill = event.SkillType != Skill_Type::None;
    if (gun && !isKilledBySkill) ApplyEffectOnDeadZombie(*event.ZombieBase, event.LastDamageDealer);
}

bool SpecialGun::HasKilled(ZombieBase& zombie, const IDealDamage* lastDamageDealer) const {
    return zombie.isDead() && zombie.LastShotPlayer == _player && lastDamageDealer == gun.Get();
}

void SpecialGun::ApplyEffectOnDeadZombie(ZombieBase& zombie, IDealDamage* lastDamageDealer) {
    if (!HasKilled(zombie, lastDamageDealer)) return;
    ShowKill(zombie);
    Throw(zombie, killForce);
}

void SpecialGun::Throw(ZombieBase& dead, float strength, bool reuseRagdoll) const {
    constexpr float kSeconds = 1;  // after which a living enemy would stand up; dead ones stay down
    if (strength <= 0) return;
    const Vec3 away = (dead.Position() - _player->Position()).Flat().Normalized();
    const Vec3 upwards = DUtil::GetRotatedVectorByAxis(away, Cross(away, Vec3::Up()), killAngle);
    ApplyDragDollForceToDeadZombie(dead, upwards, dead.Position(), kSeconds,
                                   gunConfig->ragdollForce * strength, reuseRagdoll);
}

// ---- Sounds and shaking

void SpecialGun::OnGunStatusChange(const OnGunStatusChangeEvent& event) {
    constexpr float kFade = 0.1f;  // seconds
    const bool isBegin = event.Timeline == OnGunStatusChangeEvent::AnimTimeline::Begin;
    if (!gun || event.Gun != gun || !isBegin) return;
    SoundPalette* const palette = Palette();
    if (palette && event.Status.stt != TwoHandStatus::Idle)
        palette->StopSoundHandler(reloadSound, kFade, /*checkloop=*/false);
    OnHandStatus(event.Status.stt);
}

// The last argument, `priority`, is ignored.
void SpecialGun::PlaySound(const std::string& soundName, Vec3 position, float pitch, bool loop,
                           float fadeDuration, float volume, int) {
    gun->Playsound(soundName, position, pitch, loop, fadeDuration, volume);
}
void SpecialGun::StopSound(const std::string& soundName, float fadeDuration) {
    gun->StopSound(soundName, fadeDuration);
}

SoundPalette* SpecialGun::Palette() const {
    return soundHolder ? soundHolder->Get<SoundPalette>().Get() : nullptr;
}

void SpecialGun::Play(const std::string& soundName, float volume, float pitch) {
    PlaySound(soundName, playerCamera->Position(), pitch, /*loop=*/false, /*fadeDuration=*/0, volume,
              /*priority=*/0);
}
void SpecialGun::Loop(const std::string& soundName, float volume, float fadeDuration) {
    PlaySound(soundName, playerCamera->Position(), /*pitch=*/1, /*loop=*/true, fadeDuration, volume,
              /*priority=*/0);
}

void SpecialGun::PlayReload(const std::string& soundName, float volume) {
    reloadSound = soundName;
    Play(soundName, volume, gun->GetReloadSpeed());
}

// While the player aims down the sights, the camera shakes much less.
void SpecialGun::Shake(const ShakeCameraData& shake) const {
    constexpr float kAtSights = 0.1f;  // the part of the shaking that is left
    if (!_player->IsMain()) return;
    ShakeCameraData calm = shake;
    if (_player->isAds) {
        calm.shakeAmplitudePosition *= kAtSights;
        calm.shakeAmplitudeRotation *= kAtSights;
    }
    calm.Play(*gun);
}

void SpecialGun::ShakeHand(Vec3 by, int vibrato) const {
    if (!_player->IsMain()) return;
    SceneObject& hand = *gun->gunModel;
    Tween::CompleteAllOf(hand);
    constexpr float kShortest = 0.1f;             // seconds
    const float betweenShots = _fireRate / 1000;  // seconds; _fireRate holds milliseconds
    Tween::Shake(hand, Tween::Of::Position, by, std::max(betweenShots, kShortest), vibrato);
}

}  // namespace Orvale
