// From the fire button to the gun:
// 1. Pressing the button only holds the trigger (OnFireBtnPressEvent).
// 2. While the trigger is held, UpdatePlayerFireData asks in each frame whether the gun may fire again.
// 3. When the shot leaves the gun, the gun calls FireDoneEvent (main_ui_event_shots.cpp).
#include "battle/film/view_flight.h"
#include "debug/bot/player_auto_play.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "services/analytics/tracking_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/zombie_base.h"

namespace Orvale {

// `player` can also be the player's hologram or an ally, whom a bot plays. `pressed` is only for the user's
// own player.
void MainUIEvent::OnFireBtnPressEvent(bool isPressed, PlayerController& player) {
    if (player.IsMain()) pressed = isPressed;
    // The skill ExplosiveTouch holds the trigger until it is over.
    if (!_changeGunDone || (!isPressed && player.IsActiveSkillExplosiveTouch())) return;
    if (!player.IsMain() && !player.gun->animController) return;  // a bot's gun without animations can't fire
    const auto boss = DSystem::instance()->boss();
    const bool isBossFightOver = boss && boss->isDead() && !BossFrame::IsEscortLeft();
    const bool isInFilm = player.IsMain() && ViewFlight::IsAway();
    if (isBossFightOver || isInFilm) return ReleaseTrigger(player);
    if (isPressed) {
        player.firingData->isFireBtnPressed = true;
        return;
    }
    // A bot that still has a target only releases the trigger when its gun could fire again.
    const bool canRelease =
        player.IsMain() || player.firingData->IsEnd() || !PlayerAutoPlay::Of(player).CurrentTarget();
    if (canRelease) ReleaseTrigger(player);
}

void MainUIEvent::ReleaseTrigger(PlayerController& player) {
    player.firingData->isFireBtnPressed = false;
    player.gun->StopShotting();
}

void MainUIEvent::UpdatePlayerFireData(PlayerController& player) {
    GunController& gun = *player.gun;
    FiringData& trigger = *player.firingData;
    if (!_changeGunDone) {
        const bool isPuttingAway = gun.handStatus == TwoHandStatus::TakeGunDownChangeGun;
        if (isPuttingAway) return;
        // The next gun is on its way up. Its trigger works again as soon as the hands are free.
        if (player.IsMain()) {
            ShowTargetPanel(/*delay=*/0, gun);
            _changeGunDone = true;
        }
    }
    trigger.UpdateCountFireRate(player);
    const bool areHandsBusy =
        gun.handStatus == TwoHandStatus::BringGunUp || gun.handStatus == TwoHandStatus::Reloading;
    if (!trigger.isFireBtnPressed || areHandsBusy) return;
    // The beam of the lightning gun fires in every frame, without an interval.
    if (!gun.isShoot3Steps && gun.canHoldFire && gun.IsBrokenThorActive()) trigger.SetEnd();
    // Guns with `isShoot3Steps` have an animation each for the start, the middle and the end of their fire.
    const bool firesWhileHeld = gun.isShoot3Steps || gun.canHoldFire;
    if (trigger.IsEnd() && firesWhileHeld) FireBtnOnClick(/*isFirstTime=*/!gun.isShoot3Steps, player);
}

// This is called for each shot, and not only for a click. The gun does not fire if the battle is over, if a
// bot has no target, if the trigger is ignored for a moment (`skipshotintime`), if the gun is empty, or while
// the camera comes back from a boss's entrance.
void MainUIEvent::FireBtnOnClick(bool isFirstTime, PlayerController& player) {
    if (DSystem::instance()->isGameEnded ||
        (!player.IsMain() && !PlayerAutoPlay::Of(player).CurrentTarget())) {
        player.gun->StopShotting();
    } else if (player.skipshotintime > 0) {
        player.skipshotintime -= TimeScaleManager::ScaleDeltaTime();
    } else if (!player.gun->GunCanFire()) {
        if (playerCtrl == &player) CannotFireAction();
    } else if (!moveZCamTween.IsRunning()) {
        player.firingData->Reset();  // the gun's interval begins again
        player.gun->SetTT();         // notes the time of the shot
        player.Fire(isFirstTime);
    }
}

void MainUIEvent::CannotFireAction() {
    GunController& gun = *playerCtrl->gun;
    if (gun.isUltimateShooting) return;                       // the two revolvers fire their last volley
    if (DSystem::instance()->GetCurBulletGun(gun.gunID) > 0)  // ammunition outside of the clip
        gun.CheckAndReload();
    else if (gun.handStatus == TwoHandStatus::Idle)
        SoundManager::instance()->GunBulletEmpty(&gun);
}

bool MainUIEvent::Reload() {
    GunController& gun = *playerCtrl->gun;
    if (playerCtrl->IsActiveSkillExplosiveTouch() || gun.isUltimateShooting) return false;
    if (gun.CurrentGun) gun.CurrentGun->ClickReload();  // some guns have a class of their own (GunBase)
    if (gun.Is(GunType::Bee)) gun.normalReload = true;  // the player himself wants it, not the empty gun
    gun.DoReload();
    return true;
}

void MainUIEvent::ADSBtnOnClick() {
    if (playerCtrl->gun->isLoading || playerCtrl->gun->isReloading) return;
    playerCtrl->isAds = !playerCtrl->isAds;
    playerCtrl->ActiveADS(playerCtrl->isAds);
    // The analytics count this for the gun in the first slot, even if the player holds another one.
    const UpgradeWeaponRecord* firstGun = DSystem::instance()->GetCurEquipedGun(/*slot=*/0);
    if (firstGun) BattleTracking::CountAimDownSights(firstGun->idItem);
}

}  // namespace Orvale
