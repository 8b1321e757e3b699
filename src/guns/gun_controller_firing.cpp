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
constexpr int kShotsToHeat = 99;       // of a barrel

}  // namespace

// ---- Firing

bool GunController::GunCanFire() const {
    using enum TwoHandStatus;
    const bool handsAreBusy = handStatus == TwoHandStatus::BringGunUp || handStatus == Reloading ||
                              handStatus == TakeGunDownChangeGun;
    const bool isHeldByHint = *DTutorialManager::isSlowMotion &&
                              DSystem::instance()->userData->tutorialStep != DTutorialManager::FIRE_STEP;
    return !bulletController->HasNoBulletLeft() && !handsAreBusy && !isEndBattle && !isHeldByHint &&
           !playerController->UseMoving;
}

void GunController::SetTT() { lastShotTime = Time::Now(); }

void GunController::Fire(bool isFirstTime) {
    RestGun();
    if (!GunCanFire()) return CheckAndReload();
    if (IsBrokenThorOverheat()) return;
    if (gunAnim) {
        gunAnim->playFlameThrowerFire();
        gunAnim->AddFireForce();
    }
    const bool isSpinningUp = isShoot3Steps && Is(GunType::MiniGun) && handStatus != TwoHandStatus::ShootIdle;
    if (!isSpinningUp) Shoot();
    if (!isUltimateShooting && bulletController->HasNoBulletLeft() && HasAmmo()) {
        Kick();  // the last bullet is felt too
        return CheckAndReload();
    }

    if (isFirstTime)
        BeginFiring();
    else if (isShoot3Steps)
        GoOnFiring();
}

void GunController::BeginFiring() {
    if (!std::exchange(enableHoldingFireTime, true)) holdingFireTime = 0;
    if (IsBrokenThorActive()) {  // it fires in every frame
        if (handStatus != TwoHandStatus::ShootIdle) SetStatusAndPlayAni(TwoHandStatus::ShootIdle);
        return;
    }
    if (Is(GunType::MiniGun) && isStartShooting) return SetStatusAndPlayAni(TwoHandStatus::ShootIdle);
    StartShootClip();
}

void GunController::GoOnFiring() {
    if (!isStartShooting) return StartShootClip();
    Kick();
    if (++recordBulletShot > kShotsToHeat && gunModelChild)
        if (const auto barrel = gunModelChild->GetBelow<MinigunOverHeat>()) barrel->OverHeatAwake();
    SetStatusAndPlayAni(TwoHandStatus::ShootIdle);
}

void GunController::StartShootClip() {
    if (!Is(GUNID::Minigun)) Kick();
    SetStatusAndPlayAni(TwoHandStatus::ShootStart);
    PlaySoundShootStart();
}

void GunController::Shoot() {
    fireEventStarted = true;
    if (IsBrokenThorActive()) return;  // it has lights and sounds of its own, and needs no ammunition
    if (!isUltimateShooting) {
        PlaySoundShoot();
        if (gunLoader) PlayFireEffect(gunLoader->FlashEffect);
    }
    if (isStartShooting && ShakesCameraPerShot() &&
        !playerController->cameraAnim->IsPlayingAnim("AnimCamShot"))
        animController->PlayOverridedCamFire(*newGunStat, static_cast<float>(fireRate) / 1000);
    if (!playerController->IsActiveSkillExplosiveTouch()) bulletController->DescreaseBullet();
}

void GunController::DeliverShot() {
    fireEventStarted = false;
    if (!MainUIEvent::Current()) return;  // the battle is being left
    if (Is(GunType::BrokenThor) && !playerController->firingData->isFireBtnPressed) return;
    if (isUltimateShooting) return doubleGun->UltimateShooting();
    MainUIEvent::Current()->FireDoneEvent(*playerController);
    if (!isTweenShooting) return;
    isRightGunShooting = !isRightGunShooting;
    MainUIEvent::Current()->FireDoneEvent(*playerController);
}

void GunController::FireOneSide(bool isRight) {
    if (!MainUIEvent::Current()) return;  // a volley goes on while the battle is left
    isRightGunShooting = isRight;
    PlaySoundShoot();
    if (newGunStat) animController->CameraShakeOverride(*newGunStat, 0.15f);
    if (gunLoader) PlayFireEffect(gunLoader->FlashEffect);
    MainUIEvent::Current()->FireDoneEvent(*playerController);
}

void GunController::StopShotting() {
    const bool isBeam = IsBrokenThorActive();
    if (isBeam) brokenThor->SetFocus(false);
    CheckAndReload();
    if ((isShoot3Steps || isBeam) &&
        (handStatus == TwoHandStatus::ShootStart || handStatus == TwoHandStatus::ShootIdle)) {
        isShootStartDone = false;
        SetStatusAndPlayAni(isBeam && !IsBrokenThorOverheat() ? TwoHandStatus::Idle
                                                              : TwoHandStatus::ShootEnd);
        PlaySoundShootEnd();
        recordBulletShot = 0;
    }
    enableHoldingFireTime = false;
    holdingFireTime = 0;
    if (Is(GunType::Vulcan) && handStatus != TwoHandStatus::Reloading) DoIdle();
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

bool GunController::HasAmmo() const {
    return !playerController->IsMain() || DSystem::instance()->GetCurBulletGun(gunID) > 0;
}

void GunController::CheckAndReload() {
    if (!gunConfig || !bulletController->HasNoBulletLeft() || !HasAmmo() || !Object().IsActive()) return;
    if (handStatus == TwoHandStatus::Reloading) {
        if (!autoReload.IsRunning()) autoReload = StartRoutine(AutoReloadStart(0.1f));
        return;
    }
    if (playerController->IsMain() && gunLoader && playerController->cameraAnim->IsPlayingAnim("AnimCamShot"))
        animController->PlayCamAnimation(*gunLoader, GunAnimIdx::AnimCamShotEnd);
    if (!Is(GunType::Bee) || doLastShotAnim) return DoReload();
    SetStatusAndPlayAni(TwoHandStatus::ShootStart);  // the bee gun shows its last shot first
    doLastShotAnim = true;
}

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
        if (system.gameCurState != GameState::GAME_STATE_IGM && !system.isSoftPauseGame)
            SoundManager::instance()->GunEmptyReload(this);
        return;
    }
    if (!IsOneOf(handStatus, {Idle, ShootStart, ShootIdle, ShootEnd})) return;
    if (!Is(GunType::Bee) || MayBeeReload()) DoReloadAnim();
}

// When the player asks for it, or once the clip of its last shot is over.
bool GunController::MayBeeReload() {
    if (std::exchange(normalReload, false)) return true;
    return handStatus == TwoHandStatus::Idle && std::exchange(doLastShotAnim, false);
}

void GunController::DoReloadAnim() {
    playerController->ActiveADS(playerController->isAds = false);
    SetStatusAndPlayAni(TwoHandStatus::Reloading);
    PlayReloadSound();
    if (playerController->IsRelatingToMain()) Gameplay::instance()->CountZBDeadAtOneReload = 0;
}

void GunController::ReloadDone() {
    CheatManager::Instance()->ForceTimeScaleTo1();
    SetStatusAndPlayAni({TwoHandStatus::Idle, 0.2f / GetReloadSpeed(), [this] { Refill(); }});
}

void GunController::Refill() {
    BulletController& clip = *bulletController;
    clip.SetBullets(DSystem::instance()->ReloadAmmo(clip.curBullet(), clip.clipSize, gunID));
    if (const auto changed = cardEquipment->OnGunReload(clip.curBullet())) clip.SetBullets(*changed);
    ReCalculateGunFireRate();
    UpdateIntoxication();
    ReCalculateGunPower();
    clip.ReCalculateClipSize(*gunConfig, skinIndex);
    ReCalculateFatal();
    if (CardSystemController::ActiveCard(CardStat::BodyShield, playerController.Get(), nullptr))
        playerController->ActiveCardShieldUpImmediate();
    if (const auto hud = MainUIEvent::Current(); hud && playerController->IsMain())
        hud->ShowTargetPanel(0, *this);
    if (!gunAnim) return;
    gunAnim->SetActiveMagEffect(true);
    gunAnim->SetActiveFX(true);
}

float GunController::GetReloadTime() const {
    if (!playerController->IsMain()) return kUsualReloadTime;
    if (Is(GUNID::BrokenThor)) return 0;
    const float time = animController->GetTimeReload();
    return time > 0 ? time : kUsualReloadTime;
}

float GunController::GetReloadSpeed() const { return GunInBattle::ReloadSpeed(CurrentSkin()); }

}  // namespace Orvale
