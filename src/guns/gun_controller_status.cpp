#include "config/tables/guns/config_gun_transform.h"
#include "engine/audio/sound_source.h"
#include "engine/render/camera.h"
#include "game/events/gun_events.h"
#include "game/game_hub.h"
#include "guns/bullet_controller.h"
#include "guns/gun_anim_event.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "guns/gun_system.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "guns/parts/custom_iron_sight.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

namespace {

// A sight that unfolds glows while the player aims. Taking the gun up or putting it away ends the glow.
void DimSight(const engine::SceneObject& gun) {
    if (const auto sight = gun.GetBelow<CustomIronSight>()) sight->ResetStatus();
}

}  // namespace

void GunController::SetStatusAndPlayAni(const SetStatusEvent& evt) {
    if (!playerController->IsMain() && playerController->AlreadyDead() &&
        evt.stt != TwoHandStatus::PlayerDead)
        return;
    // Any new action cuts off the sound of a reload or of a change of guns. If the action ends by itself, the
    // status becomes Idle, and its sound may ring out.
    if (evt.stt != TwoHandStatus::Idle) {
        soundReload->Stop();
        soundChangeGun->Stop();
    }
    GameHub::Events().HandleEvent(OnGunStatusChangeEvent{evt, this});

    switch (evt.stt) {
        case TwoHandStatus::None:
            break;
        case TwoHandStatus::BringGunUp:
            BringGunUp();
            break;
        case TwoHandStatus::Idle:
            EnterIdle();
            break;
        case TwoHandStatus::ShootStart:
            EnterShootStart();
            break;
        case TwoHandStatus::ShootIdle:
            EnterShootIdle();
            break;
        case TwoHandStatus::ShootEnd:
            isStartShooting = false;
            PlayClips(GunAnimIdx::HandShootEnd, GunAnimIdx::GunShootEnd);
            PlayCameraClip(GunAnimIdx::AnimCamShotEnd);
            break;
        case TwoHandStatus::Reloading:
            EnterReload();
            break;
        case TwoHandStatus::TakeGunDownChangeGun:
            TakeGunDown();
            break;
        case TwoHandStatus::PlayerDead:
            animController->PlayHandAnimation(GunAnimIdx::PlayerDead);
            break;
        case TwoHandStatus::Revive:
            if (handStatus == TwoHandStatus::Reloading) Refill();  // the player died during a reload
            animController->PlayHandAnimation(GunAnimIdx::Revive);
            break;
    }

    delayedStatus.Stop();
    if (evt.delayTime > 0)
        delayedStatus = StartRoutine(SetStatus(std::make_shared<SetStatusEvent>(evt)));
    else
        handStatus = evt.stt;
}

Routine<> GunController::SetStatus(std::shared_ptr<SetStatusEvent> evt) {
    co_await Seconds(evt->delayTime);
    handStatus = evt->stt;
    if (evt->callback) evt->callback();
}

void GunController::PlayClips(GunAnimIdx hand, GunAnimIdx gun) {
    animController->PlayHandAnimation(hand);
    animController->PlayGunAnimation(CurrentGun.Get(), gun);
}

// Guns with a row in ConfigGunReworkNewStat shake the camera by its values, and need no camera clip.
void GunController::PlayCameraClip(GunAnimIdx clip) {
    if (!newGunStat && gunLoader) animController->PlayCamAnimation(*gunLoader, clip);
}

bool GunController::ShakesCameraPerShot() const { return newGunStat && newGunStat->isShakeOverride == 0; }

// ---- Each status

void GunController::BringGunUp() {
    GunSystem::instance()->StartTrackingTimePlay();
    isLoading = true;
    DimSight(Object());
    zoom.Kill();
    RestView();
    RestGun();
    ResetHandPosition();
    if (GameHub::instance()->isGameStarted) CheckShowBrokenThor();
    PlayLoadSound();
    PlayClips(GunAnimIdx::HandChangeGunUp, GunAnimIdx::GunChangeGunUp);
}

void GunController::EnterIdle() {
    isLoading = false;
    if (!playerController->isAds && !handMove.IsRunning()) ResetHandPosition();
    // The revolvers' last two bullets become a volley. Each revolver glows when it is down to its last
    // bullet. `playedVFX` keeps the right one from glowing again while the left one still has more bullets.
    if (isDoubleGun()) {
        if (bulletController->curBullet() == 1 && gunAnim && !playedVFX) {
            playedVFX = true;
            gunAnim->playFXMagnumUltimate();
        }
        if (bulletController->curBulletLeft() == 1 && gunAnimL) {
            gunAnimL->playFXMagnumUltimate();
            playedVFX = false;
            ShowUltimateHint(0.2f);
        }
    }
    animController->PlayHandAnimationLoop(GunAnimIdx::HandIdle);
    animController->PlayGunAnimationLoop(CurrentGun.Get(), GunAnimIdx::GunIdle);
}

// Before the revolvers' last volley, the view moves back a little and widens.
void GunController::ShowUltimateHint(float seconds) {
    constexpr float kWideView = 52;  // degrees
    constexpr float kWiderAtSights = 1.2f;
    constexpr Vec3 kBack{0, 0, -0.1f};  // metres
    playedMagnumUltVFX = true;
    const PlayerController& player = *playerController;
    const float degrees =
        player.isAds ? static_cast<float>(player.gunADS->ADSFov) * kWiderAtSights : kWideView;
    TweenFieldOfView(degrees, Ease::InCubic);
    Tween::MoveLocal(player.mainCamera->Object(), kBack, seconds);
}

void GunController::EnterShootStart() {
    using enum GunAnimIdx;
    if (isShoot3Steps) isShootStartDone = isStartShooting = true;
    if (isUltimateShooting) {
        if (!playedMagnumUltVFX) {
            for (const auto& side : {gunAnim, gunAnimL})
                if (side) side->playFXMagnumUltimate();
            ShowUltimateHint(0.1f);
        }
        PlayClips(handShootUltimate, GunShootUltimate);
    } else if (!isDoubleGun() || isTweenShooting) {
        PlayClips(HandShootStart, GunShootStart);
    } else if (isRightGunShooting) {
        PlayClips(HandShootRight, GunShootRight);
    } else {
        PlayClips(HandShootLeft, GunShootLeft);
    }
    if (ShakesCameraPerShot())
        animController->CameraShakeOverride(*newGunStat, static_cast<float>(fireRate) / 1000);
    PlayCameraClip(AnimCamShotStart);
}

void GunController::EnterShootIdle() {
    // The loop begins once, when the start clip is over. The lightning gun has no start clip.
    const bool isLoopDue = isShoot3Steps && isShootStartDone;
    if (isLoopDue) isShootStartDone = false;
    if (!isLoopDue && !IsBrokenThorActive()) return;
    if (newGunStat)
        animController->PlayHandAnimation(GunAnimIdx::HandShootIdle);
    else
        animController->PlayHandAnimationLoop(GunAnimIdx::HandShootIdle);
    animController->PlayGunAnimationLoop(CurrentGun.Get(), GunAnimIdx::GunShootIdle);
    if (ShakesCameraPerShot())
        animController->CameraShakeOverride(*newGunStat, static_cast<float>(fireRate) / 1000);
}

void GunController::EnterReload() {
    isStartShooting = playedMagnumUltVFX = false;
    PlayClips(GunAnimIdx::HandReload, GunAnimIdx::GunReload);
    PlayCameraClip(GunAnimIdx::AnimCamShotEnd);
    if (!IsBlasterGun())  // the blaster moves the view back smoothly by itself
        playerController->mainCamera->Object().SetLocalPosition(CameraController->DefaultCameraLocalPos());
    const float time = GetReloadTime() / GetReloadSpeed();
    if (const auto hud = MainUIEvent::Current();
        hud && playerController->IsMain() && offCrosshair && time > 0)
        hud->HideTargetPanel(0, *this, time);
    if (!gunAnim) return;
    if (bulletController->IsEmptyBullets()) gunAnim->SetActiveMagEffect(false);
    gunAnim->SetActiveFX(false);
}

void GunController::TakeGunDown() {
    isLoading = true;
    DimSight(Object());
    PlayClips(GunAnimIdx::HandChangeGunDown, GunAnimIdx::GunChangeGunDown);
    HideBrokenThor();
    if (const auto hud = MainUIEvent::Current(); hud && playerController->IsMain())
        hud->HideTargetPanel(0, *this, 0);
}

// ---- The end of a hand clip

void GunController::OnEndHandAnimationEvt(GunAnimIdx animIdx) {
    endOfAnimation.Stop();
    if (IsActive()) endOfAnimation = StartRoutine(EndHandAnimationAfter(animIdx, 0));
}

void GunController::StartHandAnimationEvt(GunAnimIdx animIdx, float timeLength) {
    StartRoutine(EndHandAnimationAfter(animIdx, timeLength));
}

Routine<> GunController::EndHandAnimationAfter(GunAnimIdx animIdx, float seconds) {
    co_await Seconds(seconds);
    EndHandAnimationEvt(animIdx);
}

// A clip that fades out still sends its event, although the hands already do something else. So most events
// count only while the hands are in the status of their clip.
void GunController::EndHandAnimationEvt(GunAnimIdx animIdx) {
    using enum GunAnimIdx;
    switch (animIdx) {
        case HandShootStart:
        case HandShootLeft:
        case HandShootRight:
            if (isShoot3Steps) {
                isShootStartDone = true;
            } else if (handStatus == TwoHandStatus::ShootStart) {
                DoIdle();
                if (Is(GunType::Bee))
                    CheckAndReload();  // the bee gun reloads after the clip of its last shot
            }
            break;
        case HandShootEnd:
            if (handStatus == TwoHandStatus::ShootEnd) DoIdle();
            break;
        case Revive:
            DoIdle();
            break;
        case HandReload:
            if (handStatus == TwoHandStatus::Reloading) ReloadDone();
            break;
        case HandChangeGunUp:
            if (handStatus != TwoHandStatus::BringGunUp) break;
            DoIdle();
            OnGunUp();
            break;
        case HandChangeGunDown:
            if (handStatus == TwoHandStatus::TakeGunDownChangeGun) UnLoadGun(true);
            break;
        case handShootUltimate:
            isUltimateShooting = false;
            break;
        default:
            break;
    }
}

// The gun is ready to fire: the HUD shows its crosshair.
void GunController::OnGunUp() {
    const auto hud = MainUIEvent::Current();
    if (!hud || !playerController->IsMain()) return;
    hud->ShowTargetPanel(0, *this);
    hud->GunUp(*playerController);
    BlasterUpdateSpecialFxOnGun(IsBlasterGun());
}

}  // namespace Orvale
