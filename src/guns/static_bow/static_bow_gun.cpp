#include "guns/static_bow/static_bow_gun.h"

#include <cmath>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/parts/child_anim_event_listener.h"
#include "config/tables/guns/config_static_bow_level.h"
#include "core/pace.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/render/visual.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "guns/gun_loader.h"
#include "guns/static_bow/static_bow_arrow.h"
#include "guns/static_bow/static_bow_helper.h"
#include "player/camera_controller.h"
#include "player/firing_data.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(StaticBowGun, _arrowPrefab, _arrowFillMesh, _arrowFillStart, _arrowFillEnd, _arrowFillEffect,
         _arrowFillDoneEffect, _arrowTrailAEffect, _muzzleEffect, _staticEffectCenter,
         _linkedElectricityEffect, _sight, _sightReadyDelay, _sightReady, _arrowBonusEnergyGatherEffect,
         _staticFocusAEffects, _staticFocusBEffects, _stringElectricityEffect, _cameraFollowArrowCurve,
         blendFadeLength, IsFullCharge)

namespace {

constexpr float MAX_CHARGE_TIME = 3;  // seconds
constexpr const char *CLIP_CHARGING = "Staticbow - 01. Charging",
                     *CLIP_FULL_CHARGE = "Staticbow - 02. Full Charge",
                     *CLIP_FULL_CHARGED_LOOP = "Staticbow - 02. Full Charge Loop",
                     *CLIP_SHOOT_FULL_CHARGED = "Staticbow - 03. Shoot - 01. Full Charged",
                     *CLIP_SHOOT_NOT_FULL_CHARGED = "Staticbow - 03. Shoot - 02. Not Full Charged",
                     *CLIP_RELOAD = "Staticbow - 04. Reload",
                     *CLIP_ENERGY_GATHER = "Staticbow - 07. Energy Gather";

// The clips in which the bow leans up, down, left and right. The gun knows them as GunIdle0 to GunIdle3.
constexpr const char* kIdleLoops[] = {"Anim_GunFPS_Staticbow_UpLoop_01", "Anim_GunFPS_Staticbow_DownLoop_01",
                                      "Anim_GunFPS_Staticbow_LeftLoop_01",
                                      "Anim_GunFPS_Staticbow_RightLoop_01"};

void PlayAll(const std::vector<Ref<ParticleSystem>>& effects) {
    for (const auto& effect : effects) effect->Play();
}
void StopAll(const std::vector<Ref<ParticleSystem>>& effects) {
    for (const auto& effect : effects) effect->Stop();
}

}  // namespace

// ---- In the hands

// Adds the clips in which the bow leans to those of the resting gun.
void StaticBowGun::SetupCustomAnim() {
    GunAnimData& idle = gun->gunLoader->gunAnim[GunAnimIdx::GunIdle];
    for (const char* name : kIdleLoops) {
        if (idle.ClipContains(name)) continue;
        const auto clip = GunLoader::LoadAnim(std::string("StaticBow/Anim_Gun/") + name);
        if (!clip) continue;
        // Only sets whether the clip loops. Clips of the gun itself need no event.
        gun->gunLoader->AddEventForClip(GunAnimIdx::GunIdle, /*isUsedIncreaseFireSpeed30Boost=*/false, clip,
                                        idle.wrapMode);
        idle.AddClip(clip);
    }
}

void StaticBowGun::InitFirstTime() { bulletController->SetCurBullet(CLIP_SIZE); }

void StaticBowGun::InitDone() {
    abilities = &StaticBowHelper::CurrentLevelRecord();
    StartCharge();
}

void StaticBowGun::OnEnable() {
    SpecialGun::OnEnable();
    DSystem::Events().AddEventHandler<&StaticBowGun::OnBattleEvent>(this);
    _animEventListener = (RootGunModel ? *RootGunModel : Object()).Get<ChildAnimEventListener>();
    if (_animEventListener)
        _animEventListener->AnimTrigger = [this](const std::string& name) { OnAnimTrigger(name); };
}

void StaticBowGun::OnDisable() {
    DSystem::Events().RemoveEventHandler<&StaticBowGun::OnBattleEvent>(this);
    if (_animEventListener) _animEventListener->AnimTrigger = nullptr;
    if (gun && _player) {
        ResetChargedDamage();
        canCharge = false;
    }
    SpecialGun::OnDisable();
}

// Ends at once what the bow does to the view, also its ride behind an arrow.
void StaticBowGun::RestView() {
    UnlockTrigger();
    shaking.Complete();
    ride.End();
    if (newArrow) newArrow->LetTimeRun();  // the arrow may have slowed the game down
    closeness = 0;
    SpecialGun::RestView();
}

// A steered arrow locks the trigger, so that holding it doesn't fire the next arrow.
void StaticBowGun::UnlockTrigger() {
    if (std::exchange(hasLocked, false)) _player->isLocked = false;
}

void StaticBowGun::OnHandStatus(TwoHandStatus status) {
    using enum TwoHandStatus;
    const TwoHandStatus before = std::exchange(gunStatus, status);
    if (status == BringGunUp) {
        chargesSinceStart = false;
    } else if (status == Idle) {
        // The charge starts when the bow has been raised, unless it has started with the battle already. It
        // also starts if the bow holds an arrow but does not charge, for example after the player's revival.
        const bool isRaised = before == BringGunUp;
        const bool isRevived = !canCharge && bulletController->curBullet() > 0;
        const bool isToCharge = isRaised ? !chargesSinceStart : isRevived;
        if (isToCharge) StartCharge();
    } else if (status == Reloading) {
        // The charge keeps its value, because the arrow that has emptied the bow may leave only now and needs
        // it.
        StopCharging();
        canCharge = false;
        PlayReload(CLIP_RELOAD);
    } else if (status == TakeGunDownChangeGun) {
        ResetChargedDamage();
        canCharge = false;
        if (_player->IsMain()) ride.ResetCamera(*gun);
    }
}

void StaticBowGun::OnBattleEvent(const BattleEvent& event) {
    if (!gun || event.BattleStateEvt != BattleEvent::BattleState::Start) return;
    StartCharge();
    chargesSinceStart = true;
}

void StaticBowGun::OnAnimTrigger(const std::string& name) {
    if (!gun || DSystem::instance()->IsGameEnd()) return;
    if (name == "OnReload") {  // the new arrow is on the string
        bulletController->SetCurBullet(
            DSystem::instance()->ReloadAmmo(/*currentBullet=*/0, CLIP_SIZE, _gunId));
        _arrowTrailAEffect->Play();
        Recoil(kReloadRecoil);
    } else if (name == "ReloadDone") {
        _sightReadyDelay->Play();  // shows at the sight that the bow is loaded
        StartCharge();
    }
}

// ---- The charge. In three seconds the factor for the arrow's damage grows from 1 to 7. In the next frame it
// jumps to 10: the bow is fully charged.

void StaticBowGun::StartCharge() {
    ResetChargedDamage();
    canCharge = bulletController->curBullet() > 0;
    if (canCharge) ShowChargeVfx();
}

void StaticBowGun::ResetChargedDamage() {
    isFullCharge = false;
    currentChargedDamageMultiplier = START_CHARGE_MULTIPLIER;
    chargedDamageCounter = 0;
    StopCharging();
}

// Ends the sounds and effects of the charge, but keeps its value.
void StaticBowGun::StopCharging() {
    progressionEase = 0;
    StopSound(CLIP_FULL_CHARGED_LOOP, /*fadeDuration=*/0.1f);
    StopSound(CLIP_CHARGING, /*fadeDuration=*/0.1f);
    ShowFill(0);
    for (const Effects& effects : {_staticFocusAEffects, _staticFocusBEffects, _stringElectricityEffect})
        StopAll(effects);
    for (const auto& effect : {_arrowFillEffect, _arrowFillDoneEffect, _linkedElectricityEffect})
        effect->Stop();
}

void StaticBowGun::ShowChargeVfx() const {
    if (!abilities->canCharge) return;
    _staticEffectCenter->Play();
    PlayAll(_staticFocusAEffects);
    PlayAll(_stringElectricityEffect);
    _arrowFillEffect->Play();
}

// Shows how far the arrow is charged, from 0 to 1.
void StaticBowGun::ShowFill(float share) const {
    _arrowFillMesh->OwnMaterial().Set("_Anim", share);
    _arrowFillEffect->SetPosition(Lerp(_arrowFillStart->Position(), _arrowFillEnd->Position(), share));
}

void StaticBowGun::UpdateCharge() {
    constexpr float kSparks = 30;  // a second, for each effect when the charge is nearly full
    if (!abilities->canCharge || isFullCharge) return;
    if (currentChargedDamageMultiplier >= MAX_CHARGE_MULTIPLIER) return SnapToFullCharge();
    if (!canCharge) return;
    if (chargedDamageCounter == 0) Play(CLIP_CHARGING);
    chargedDamageCounter += Time::Delta();
    const float share = chargedDamageCounter / MAX_CHARGE_TIME;
    currentChargedDamageMultiplier =
        START_CHARGE_MULTIPLIER + (MAX_CHARGE_MULTIPLIER - START_CHARGE_MULTIPLIER) * share;
    progressionEase = share * share;  // all that is seen of the charge begins slowly
    ShowFill(progressionEase);
    for (const auto& effect : _staticFocusAEffects) effect->SetRate(progressionEase * kSparks);
}

void StaticBowGun::SnapToFullCharge() {
    isFullCharge = true;
    currentChargedDamageMultiplier = FULL_CHARGE_MULTIPLIER;
    StopSound(CLIP_CHARGING, /*fadeDuration=*/0.1f);
    Play(CLIP_FULL_CHARGE);
    Loop(CLIP_FULL_CHARGED_LOOP);
    StopAll(_staticFocusAEffects);
    _arrowFillEffect->Stop();
    PlayAll(_staticFocusBEffects);
    for (const auto& effect : {_sightReady, _arrowFillDoneEffect, _linkedElectricityEffect}) effect->Play();
    ShakeCamera(/*degrees=*/1, /*metres=*/0.02f);
}

// Called when the energy of an enemy whom an arrow took along has come back to the bow. It speeds up a charge
// that is running. Otherwise the next arrow does more damage.
void StaticBowGun::TakeBonusEnergy() {
    constexpr float BONUS_ENERGY_TIME = 1;  // seconds of charging
    if (canCharge && chargedDamageCounter < MAX_CHARGE_TIME)
        chargedDamageCounter += BONUS_ENERGY_TIME;
    else
        ++sideDamageMultiplier;
    _arrowBonusEnergyGatherEffect->Play();
    Play(CLIP_ENERGY_GATHER);
}

// ---- The shot

// Most arguments are ignored. The main player's arrow flies where he looks, and `toPoint` only counts for a
// bow that is not his, such as that of his hologram. Skins that freeze enemies and the card PowerFirstBullet
// have no effect on the bow.
void StaticBowGun::Fire(Vec3, Vec3 toPoint, bool&, Orvale::GunType, bool, bool) {
    const bool isFull = isFullCharge;
    const bool isSteered = isFull && abilities->controlArrow && _player->IsMain();
    FiredShot shot = FiredShot::Roll(*gun);
    shot.damage = std::trunc(shot.damage * currentChargedDamageMultiplier * abilities->damageMultiplier *
                             sideDamageMultiplier);
    sideDamageMultiplier = 1;  // the bonus energy is used up
    const Vec3 muzzle = gun->OBFire().Position();
    const Vec3 way = _player->IsMain() ? _player->Object().Forward() : toPoint - muzzle;
    newArrow = FiredItem::Send<StaticBowArrow>(*gun, _arrowPrefab, {muzzle, Rotation::Look(way)}, shot,
                                               Ref<StaticBowGun>(this), isFull, isSteered);

    ResetChargedDamage();
    canCharge = bulletController->curBullet() > 0;
    Play(isFull ? CLIP_SHOOT_FULL_CHARGED : CLIP_SHOOT_NOT_FULL_CHARGED);
    if (isFull) {
        _muzzleEffect->Play();
        ShakeCamera(/*degrees=*/3, /*metres=*/0);
    }
    if (!_player->IsMain()) return;
    gun->Object().SetLocalPosition({});  // ends the trembling of the drawn bow
    if (isSteered) {
        _player->isLocked = true;
        hasLocked = true;
    }
    // An arrow that has hit something right before the muzzle no longer flies.
    const bool isRidden = isSteered && newArrow && newArrow->IsFlying();
    if (isRidden && StaticBowHelper::CanCameraFollowArrow() && !_player->isAds)
        ride.ModifyCamera(*gun, newArrow, _cameraFollowArrowCurve);
    else if (!_player->isAds)
        ride.ResetCamera(*gun);  // the view had closed in, and glides back
    Recoil(kShotRecoil);
}

// ---- Frame by frame

void StaticBowGun::UpdateGun() {
    // The ride ends at once when the player aims down the sights (isAds), or when he or the battle is
    // finished.
    if (!ride.IsAtRest() && (_player->isAds || _player->AlreadyDead() || DSystem::instance()->IsGameEnd()))
        RestView();
    if (_player->IsMain()) UpdateSight();
    if (!DSystem::instance()->isGameStarted) return;
    if (!_player->firingData->isFireBtnPressed) UnlockTrigger();
    UpdateCharge();
    if (gunStatus == TwoHandStatus::Idle && _player->IsMain()) BlendIdleDirectionAnim();
}

// While the bow is drawn, it trembles and the view closes in. Bonus energy can charge the bow suddenly. The
// view then still closes in gradually.
void StaticBowGun::UpdateView() {
    constexpr float SHAKE_FREQUENCY = 15;  // a larger one makes the bow tremble faster
    constexpr float kZoom = 10;            // degrees
    constexpr float kZoomSpeed = 150;      // degrees a second
    constexpr float kNearer = 0.2f;        // metres
    constexpr float kCloseInTime = 0.5f;   // seconds
    if (!ride.IsAtRest()) closeness = 0;
    if (!ride.IsAtRest() || (progressionEase == 0 && closeness == 0)) return;
    const float drawn = Clamp01(progressionEase), time = Time::Now() * SHAKE_FREQUENCY;
    closeness = MoveTowards(closeness, _player->isAds ? 0 : drawn, Time::Delta() / kCloseInTime);
    // From -1 to 1 for each axis. The numbers 0, 15 and 30 choose a noise of its own for each of them.
    const Vec3 sway =
        Vec3{PerlinNoise(0, time), PerlinNoise(15, time), PerlinNoise(30, time)} * 2 - Vec3::One();
    gun->Object().SetLocalPosition(sway * (drawn * 0.002f));  // at most two millimetres
    const CameraController& rest = *gun->CameraController;    // knows the usual view
    SceneObject& view = playerCamera->Object();
    const float zoom = rest.DefaultCameraFov() - kZoom * closeness * closeness;
    // The angle changes gradually, because the player may just have stopped aiming through the sights.
    if (!_player->isAds)
        playerCamera->SetFieldOfView(
            MoveTowards(playerCamera->FieldOfView(), zoom, kZoomSpeed * Time::Delta()));
    // The minus moves the view ahead, because the camera's parent looks back.
    view.SetLocalPosition(rest.DefaultCameraLocalPos() + sway * tremor -
                          Vec3::Forward() * (kNearer * closeness));
    if (!shaking.IsRunning())
        view.SetLocalTurn(rest.DefaultCameraLocalRot() * Rotation::Euler(sway * (closeness * 0.05f)));
}

void StaticBowGun::ShakeCamera(float degrees, float metres) {
    if (!_player->IsMain() || !ride.IsAtRest()) return;
    constexpr int kVibrato = 20;  // swings in a second
    SceneObject& view = playerCamera->Object();
    shaking.Complete();
    shaking =
        Tween::Shake(view, Tween::Of::Angles, Random::OnUnitSphere() * degrees, /*seconds=*/1, kVibrato);
    if (metres > 0)
        Tween::Run(*this, /*seconds=*/0.5f, [this, metres](float t) { tremor = metres * (1 - t); });
}

void StaticBowGun::UpdateSight() const {
    const bool shows = !ride.IsRiding() && !CutSceneManager::isPlayingCutScene();
    if (shows == _sight->IsPlaying()) return;
    if (shows)
        _sight->Play();
    else
        _sight->Stop();
}

// The bow leans to the side to which the player turns.
void StaticBowGun::BlendIdleDirectionAnim() {
    const auto clips = (RootGunModel ? *RootGunModel : Object()).Get<ClipPlayer>();
    if (!clips) return;
    lerpCurrentRotVelocity += (_player->CurrentRotVelocity - lerpCurrentRotVelocity) * ShareOfFrame(0.25f);
    const auto [x, y] = lerpCurrentRotVelocity;
    if (y != 0) clips->Blend(y > 0 ? "GunIdle0" : "GunIdle1", std::abs(y), blendFadeLength);
    if (x != 0) clips->Blend(x > 0 ? "GunIdle2" : "GunIdle3", std::abs(x), blendFadeLength);
}

}  // namespace Orvale
