#include "battle/gameplay.h"
#include "config/tables/guns/config_gun_transform.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/bullet_controller.h"
#include "guns/card_equipment_behavior.h"
#include "guns/double_gun_base.h"
#include "guns/gun_anim_event.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "guns/gun_in_battle.h"
#include "guns/gun_loader.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "guns/parts/minigun_over_heat.h"
#include "meta/cards/battle/card_activity.h"
#include "meta/cards/card_system_controller.h"
#include "player/camera_anim.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kUsualReloadTime = 2;  // seconds
constexpr int kShotsToHeat = 99;       // after more shots without a pause, a minigun's barrel glows

}  // namespace

// ---- Firing

bool GunController::GunCanFire() const {
    using enum TwoHandStatus;
    const bool handsAreBusy = handStatus == TwoHandStatus::BringGunUp || handStatus == Reloading ||
                              handStatus == TakeGunDownChangeGun;
    // The tutorial slows the battle down for its hints. Only in one of its steps may the player fire then.
    const bool isHeldByHint = *DTutorialManager::isSlowMotion &&
                              DSystem::instance()->userData->tutorialStep != DTutorialManager::FIRE_STEP;
    // Nothing sets `UseMoving`, so it is always false.
    return !bulletController->HasNoBulletLeft() && !handsAreBusy && !isEndBattle && !isHeldByHint &&
           !playerController->UseMoving;
}

// Notes the time of the latest shot. Nothing reads it at present.
void GunController::SetTT() { lastShotTime = Time::Now(); }

// Guns fire in one of two ways:
// - Most play one animation clip for each shot. For them `isFirstTime` is true with every shot, so every shot
//   calls BeginFiring.
// - A gun with `isShoot3Steps` has a start clip, a loop and an end clip. For these guns `isFirstTime` is
//   always false, and GoOnFiring plays the start and then keeps the loop running. A minigun has to spin up
//   first: it takes no shot until its loop plays.
void GunController::Fire(bool isFirstTime) {
    RestGun();  // stops the kick of the last shot, and puts the gun back to its place
    if (!GunCanFire()) return CheckAndReload();
    if (IsBrokenThorOverheat()) return;
    if (gunAnim) {
        gunAnim->playFlameThrowerFire();
        gunAnim->AddFireForce();
    }
    const bool isSpinningUp = isShoot3Steps && Is(GunType::MiniGun) && handStatus != TwoHandStatus::ShootIdle;
    if (!isSpinningUp) Shoot();
    if (!isUltimateShooting && bulletController->HasNoBulletLeft() && HasAmmo()) {
        Kick();  // the reload replaces the clip of the last shot, but the player still feels its kick
        return CheckAndReload();
    }

    if (isFirstTime)
        BeginFiring();
    else if (isShoot3Steps)
        GoOnFiring();
}

void GunController::BeginFiring() {
    if (!enableHoldingFireTime) holdingFireTime = 0;
    enableHoldingFireTime = true;
    if (IsBrokenThorActive()) {  // the beam fires in every frame, so its clip must not start again each time
        if (handStatus != TwoHandStatus::ShootIdle) SetStatusAndPlayAni(TwoHandStatus::ShootIdle);
        return;
    }
    // This can't happen at present: `isStartShooting` needs three clips, and guns with three use GoOnFiring.
    if (Is(GunType::MiniGun) && isStartShooting) return SetStatusAndPlayAni(TwoHandStatus::ShootIdle);
    StartShootClip();
}

void GunController::GoOnFiring() {
    if (!isStartShooting) return StartShootClip();
    Kick();
    ++recordBulletShot;
    if (recordBulletShot > kShotsToHeat && gunModelChild)
        if (const auto barrel = gunModelChild->GetBelow<MinigunOverHeat>()) barrel->OverHeatAwake();
    SetStatusAndPlayAni(TwoHandStatus::ShootIdle);
}

void GunController::StartShootClip() {
    // The minigun, the only gun of GunType::MiniGun, begins to spin up here and has not fired yet.
    if (!Is(GUNID::Minigun)) Kick();
    SetStatusAndPlayAni(TwoHandStatus::ShootStart);
    PlaySoundShootStart();
}

void GunController::Shoot() {
    fireEventStarted = true;  // in the next frame, OnFrame calls DeliverShot
    if (IsBrokenThorActive())
        return;  // the lightning gun (BrokenThor) has its own lights and sounds, and needs no bullets
    // In the last volley of the revolvers (`isUltimateShooting`), FireOneSide does this for each shot.
    if (!isUltimateShooting) {
        PlaySoundShoot();
        if (gunLoader) PlayFireEffect(gunLoader->FlashEffect);
    }
    // `isStartShooting` stays true for as long as a gun with three clips fires. Each of its shots shakes the
    // camera until the next one is due.
    if (isStartShooting && ShakesCameraPerShot() &&
        !playerController->cameraAnim->IsPlayingAnim("AnimCamShot"))
        animController->PlayOverridedCamFire(*newGunStat, static_cast<float>(fireRate) / 1000);
    // While the skill ExplosiveTouch is active, shots need no bullets.
    if (!playerController->IsActiveSkillExplosiveTouch()) bulletController->DescreaseBullet();
}

// Tells the HUD about the shot of the last frame. The HUD then finds what the shot hits.
void GunController::DeliverShot() {
    fireEventStarted = false;
    if (!MainUIEvent::Current()) return;  // the battle is being left
    // The beam of the lightning gun ends as soon as the player releases the trigger.
    if (Is(GunType::BrokenThor) && !playerController->firingData->isFireBtnPressed) return;
    if (isUltimateShooting) return doubleGun->UltimateShooting();
    MainUIEvent::Current()->FireDoneEvent(*playerController);
    if (!isTweenShooting) return;
    // `isTweenShooting`: both revolvers fire at once. The second shot comes from the other hand.
    isRightGunShooting = !isRightGunShooting;
    MainUIEvent::Current()->FireDoneEvent(*playerController);
}

void GunController::FireOneSide(bool isRight) {
    if (!MainUIEvent::Current()) return;  // the player has left the battle during the volley
    constexpr float kShakeTime = 0.15f;   // seconds
    isRightGunShooting = isRight;
    PlaySoundShoot();
    if (newGunStat) animController->CameraShakeOverride(*newGunStat, kShakeTime);
    if (gunLoader) PlayFireEffect(gunLoader->FlashEffect);
    MainUIEvent::Current()->FireDoneEvent(*playerController);
}

// Ends the fire. The next two functions do the same and more: StopShoting also releases the trigger, and
// DisableShoting also keeps the player from firing until EnableShoting.
void GunController::StopShotting() {
    const bool isBeam = IsBrokenThorActive();
    if (isBeam) brokenThor->SetFocus(false);  // the beam no longer goes where the player aims
    CheckAndReload();
    const bool isShooting = handStatus == TwoHandStatus::ShootStart || handStatus == TwoHandStatus::ShootIdle;
    if ((isShoot3Steps || isBeam) && isShooting) {
        isShootStartDone = false;
        const bool endsWithoutClip = isBeam && !IsBrokenThorOverheat();
        SetStatusAndPlayAni(endsWithoutClip ? TwoHandStatus::Idle : TwoHandStatus::ShootEnd);
        PlaySoundShootEnd();
        recordBulletShot = 0;
    }
    enableHoldingFireTime = false;
    holdingFireTime = 0;
    // The Vulcan's hands rest at once, without waiting for the end of a clip.
    if (Is(GunType::Vulcan) && handStatus != TwoHandStatus::Reloading) DoIdle();
    // `CurrentGun` is the component of a special gun, and null for plain guns.
    if (CurrentGun && CurrentGun->IsMainWeapon()) CurrentGun->StopFire();
}

void GunController::StopShoting() {
    playerController->firingData->isFireBtnPressed = false;
    StopShotting();
}

void GunController::DisableShoting() {
    StopShoting();
    IsStopShoting = true;
}

// ---- Reloading

// Whether there is ammunition in the reserve. Players other than the main one have as much as they need.
bool GunController::HasAmmo() const {
    return !playerController->IsMain() || DSystem::instance()->GetCurBulletGun(gunID) > 0;
}

// Reloads if no bullet is left in the gun.
void GunController::CheckAndReload() {
    constexpr float kNextTry = 0.1f;  // seconds
    if (!gunConfig || !bulletController->HasNoBulletLeft() || !HasAmmo() || !Object().IsActive()) return;
    if (handStatus == TwoHandStatus::Reloading) {
        if (!autoReload.IsRunning()) autoReload = StartRoutine(AutoReloadStart(kNextTry));
        return;
    }
    if (playerController->IsMain() && gunLoader && playerController->cameraAnim->IsPlayingAnim("AnimCamShot"))
        animController->PlayCamAnimation(*gunLoader, GunAnimIdx::AnimCamShotEnd);
    if (!Is(GunType::Bee) || doLastShotAnim) return DoReload();
    // The bee gun first plays the clip of its last shot. When the clip ends, this function is called again.
    SetStatusAndPlayAni(TwoHandStatus::ShootStart);
    doLastShotAnim = true;  // so that the next call reloads
}

// Looks every `time` seconds whether the running reload has ended. If the gun still has no bullet then,
// reloads again.
Routine<> GunController::AutoReloadStart(float time) {
    do {
        co_await Seconds(time);
        if (!bulletController->HasNoBulletLeft() || !HasAmmo()) co_return;
    } while (handStatus == TwoHandStatus::Reloading);
    DoReload();
}

void GunController::DoReload() {
    using enum TwoHandStatus;
    if (isEndBattle || bulletController->IsFullBullets() || isUltimateShooting) return;
    if (!HasAmmo()) {
        const DSystem& system = *DSystem::instance();
        // The click of the empty gun is not heard in a pause (IGM), nor in a soft pause, in which the battle
        // goes on without sounds.
        if (system.gameCurState != GameState::GAME_STATE_IGM && !system.isSoftPauseGame)
            SoundManager::instance()->GunEmptyReload(this);
        return;
    }
    if (!IsOneOf(handStatus, {Idle, ShootStart, ShootIdle, ShootEnd})) return;
    if (!Is(GunType::Bee) || MayBeeReload()) DoReloadAnim();
}

// Whether the bee gun may reload. It may when the player presses the button, or when the clip of its last
// shot is over.
bool GunController::MayBeeReload() {
    if (std::exchange(normalReload, false)) return true;
    if (handStatus != TwoHandStatus::Idle) return false;
    return std::exchange(doLastShotAnim, false);
}

void GunController::DoReloadAnim() {
    playerController->isAds = false;
    playerController->ActiveADS(false);
    SetStatusAndPlayAni(TwoHandStatus::Reloading);
    PlayReloadSound();
    // A reload of the player, or of the hologram that fights beside him, begins a new count of kills.
    if (playerController->IsRelatingToMain()) Gameplay::instance()->CountZBDeadAtOneReload = 0;
}

// The clip of the hands is over. The bullets come, and the player can fire, a moment later.
void GunController::ReloadDone() {
    constexpr float kUntilReady = 0.2f;  // seconds
    // If a cheat speeds the game up, the next four frames run at normal speed. Else this does nothing.
    CheatManager::Instance()->ForceTimeScaleTo1();
    SetStatusAndPlayAni({TwoHandStatus::Idle, kUntilReady / GetReloadSpeed(), [this] { Refill(); }});
}

void GunController::Refill() {
    BulletController& clip = *bulletController;
    clip.SetBullets(DSystem::instance()->ReloadAmmo(clip.curBullet(), clip.clipSize, gunID));
    const auto bulletsByCard = cardEquipment->OnGunReload(clip.curBullet());
    if (bulletsByCard) clip.SetBullets(*bulletsByCard);
    ReCalculateGunFireRate();
    UpdateIntoxication();
    ReCalculateGunPower();
    clip.ReCalculateClipSize(*gunConfig, skinIndex);
    ReCalculateFatal();  // the chance of critical hits
    // ActiveCard tries to start the card, and returns null if the player lacks it or has no luck.
    if (CardSystemController::ActiveCard(CardStat::BodyShield, playerController.Get(), /*zombie=*/nullptr))
        playerController->ActiveCardShieldUpImmediate();
    if (const auto hud = MainUIEvent::Current(); hud && playerController->IsMain())
        hud->ShowTargetPanel(/*delay=*/0, *this);  // hides the reload ring
    if (!gunAnim) return;
    gunAnim->SetActiveMagEffect(true);
    gunAnim->SetActiveFX(true);
}

// In seconds, at the usual speed. 0 for the lightning gun, which never reloads.
float GunController::GetReloadTime() const {
    if (!playerController->IsMain()) return kUsualReloadTime;
    if (Is(GUNID::BrokenThor)) return 0;
    const float time = animController->GetTimeReload();
    return time > 0 ? time : kUsualReloadTime;
}

float GunController::GetReloadSpeed() const { return GunInBattle::ReloadSpeed(CurrentSkin()); }

}  // namespace Orvale
