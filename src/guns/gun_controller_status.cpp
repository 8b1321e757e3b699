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
    // The hands of a dead ally do nothing any more.
    if (!playerController->IsMain() && playerController->AlreadyDead() &&
        evt.stt != TwoHandStatus::PlayerDead)
        return;
    // A new action cuts off the sound of a reload or of a change of guns. Idle is no action: a reload that
    // has ended by itself leads to Idle, and its sound may ring out.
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

// Guns with `isShakeOverride` tremble all the time that they fire (DoShakeLocalPosition), so their single
// shots don't shake the camera.
bool GunController::ShakesCameraPerShot() const { return newGunStat && newGunStat->isShakeOverride == 0; }

// ---- Each status

void GunController::BringGunUp() {
    GunSystem::instance()->StartTrackingTimePlay();  // counts how long the player uses this gun
    isLoading = true;  // until the gun is up, the player can't aim down its sights
    DimSight(Object());
    zoom.Kill();
    // The view, the gun and the hands return to their usual places at once.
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
    // When each of the two revolvers has one bullet left, these two become a volley. A revolver glows when it
    // is down to its last bullet. `curBullet` counts the bullets of the right one, `curBulletLeft` those of
    // the left one. `playedVFX` says that the right one has glowed, because its last bullet may have to wait
    // until the left one has fired.
    if (isDoubleGun()) {
        if (bulletController->curBullet() == 1 && gunAnim && !playedVFX) {
            playedVFX = true;
            gunAnim->playFXMagnumUltimate();
        }
        if (bulletController->curBulletLeft() == 1 && gunAnimL) {
            gunAnimL->playFXMagnumUltimate();
            playedVFX = false;
            ShowUltimateHint(/*seconds=*/0.2f);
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
    // So the volley itself does not show the hint again.
    playedMagnumUltVFX = true;
    const PlayerController& player = *playerController;
    const float degrees =
        player.isAds ? static_cast<float>(player.gunADS->ADSFov) * kWiderAtSights : kWideView;
    TweenFieldOfView(degrees, Ease::InCubic);
    Tween::MoveLocal(player.mainCamera->Object(), kBack, seconds);
}

void GunController::EnterShootStart() {
    using enum GunAnimIdx;
    // With `isShootStartDone` the next shot begins the loop.
    if (isShoot3Steps) isShootStartDone = isStartShooting = true;
    if (isUltimateShooting) {
        if (!playedMagnumUltVFX) {
            for (const auto& side : {gunAnim, gunAnimL})
                if (side) side->playFXMagnumUltimate();
            ShowUltimateHint(/*seconds=*/0.1f);
        }
        PlayClips(handShootUltimate, GunShootUltimate);
    } else if (!isDoubleGun() || isTweenShooting) {  // with `isTweenShooting`, both revolvers fire at once
        PlayClips(HandShootStart, GunShootStart);
    } else if (isRightGunShooting) {
        PlayClips(HandShootRight, GunShootRight);
    } else {
        PlayClips(HandShootLeft, GunShootLeft);
    }
    if (ShakesCameraPerShot())  // until the next shot is due: `fireRate` is the time between two shots
        animController->CameraShakeOverride(*newGunStat, static_cast<float>(fireRate) / 1000);
    PlayCameraClip(AnimCamShotStart);
}

void GunController::EnterShootIdle() {
    // Each shot calls this, but the loop begins only once. The lightning gun (BrokenThor) has no start clip.
    const bool isLoopDue = isShoot3Steps && isShootStartDone;
    if (isLoopDue) isShootStartDone = false;
    if (!isLoopDue && !IsBrokenThorActive()) return;
    // Both calls play the same clip, which loops. Only the second always fades over from the clip before.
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
    // `offCrosshair`: the HUD shows the reload ring for this gun.
    if (const auto hud = MainUIEvent::Current();
        hud && playerController->IsMain() && offCrosshair && time > 0)
        hud->HideTargetPanel(/*delay=*/0, *this, time);  // shows the ring, and hides nothing
    if (!gunAnim) return;
    if (bulletController->IsEmptyBullets()) gunAnim->SetActiveMagEffect(false);
    gunAnim->SetActiveFX(false);
}

void GunController::TakeGunDown() {
    isLoading = true;  // the gun is being put away
    DimSight(Object());
    PlayClips(GunAnimIdx::HandChangeGunDown, GunAnimIdx::GunChangeGunDown);
    HideBrokenThor();
    if (const auto hud = MainUIEvent::Current(); hud && playerController->IsMain())
        hud->HideTargetPanel(/*delay=*/0, *this, /*time=*/0);  // has no effect without a time
}

// ---- The end of a hand clip

void GunController::OnEndHandAnimationEvt(GunAnimIdx animIdx) {
    endOfAnimation.Stop();
    if (IsActive()) endOfAnimation = StartRoutine(EndHandAnimationAfter(animIdx, /*seconds=*/0));
}

// Starts no clip: after `timeLength` seconds, the clip counts as ended.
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
            if (handStatus == TwoHandStatus::TakeGunDownChangeGun) UnLoadGun(/*needloadgun=*/true);
            break;
        case handShootUltimate:
            isUltimateShooting = false;
            break;
        default:
            break;
    }
}

// The gun is ready to fire: the HUD shows its crosshair, and the blaster its charge.
void GunController::OnGunUp() {
    const auto hud = MainUIEvent::Current();
    if (!hud || !playerController->IsMain()) return;
    hud->ShowTargetPanel(/*delay=*/0, *this);
    hud->GunUp(*playerController);
    BlasterUpdateSpecialFxOnGun(IsBlasterGun());
}

}  // namespace Orvale
