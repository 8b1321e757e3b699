// From the fire button to the gun. A press only holds the trigger; each frame then asks the gate of
// FiringData, and the gun comes back with FireDoneEvent when its shot leaves.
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

void MainUIEvent::OnFireBtnPressEvent(bool isPressed, PlayerController& player) {
    if (player.IsMain()) pressed = isPressed;  // his double has a trigger of his own
    if (!_changeGunDone || (!isPressed && player.IsActiveSkillExplosiveTouch())) return;
    if (!player.IsMain() && !player.gun->animController) return;
    const auto boss = DSystem::instance()->boss();
    const bool isOver = boss && boss->isDead() && !BossFrame::IsEscortLeft();
    if (isOver || (player.IsMain() && ViewFlight::IsAway()))
        ReleaseTrigger(player);
    else if (isPressed)
        player.firingData->isFireBtnPressed = true;
    else if (player.IsMain() || player.firingData->IsEnd() || !PlayerAutoPlay::Of(player).CurrentTarget())
        ReleaseTrigger(player);
}

void MainUIEvent::ReleaseTrigger(PlayerController& player) {
    player.firingData->isFireBtnPressed = false;
    player.gun->StopShotting();
}

void MainUIEvent::UpdatePlayerFireData(PlayerController& player) {
    GunController& gun = *player.gun;
    FiringData& trigger = *player.firingData;
    if (!_changeGunDone) {
        if (gun.handStatus == TwoHandStatus::TakeGunDownChangeGun) return;
        if (player.IsMain()) {
            ShowTargetPanel(0, gun);
            _changeGunDone = true;
        }
    }
    trigger.UpdateCountFireRate(player);
    const bool areHandsBusy =
        gun.handStatus == TwoHandStatus::BringGunUp || gun.handStatus == TwoHandStatus::Reloading;
    if (!trigger.isFireBtnPressed || areHandsBusy) return;
    if (!gun.isShoot3Steps && gun.canHoldFire && gun.IsBrokenThorActive()) trigger.SetEnd();
    if (trigger.IsEnd() && (gun.isShoot3Steps || gun.canHoldFire)) FireBtnOnClick(!gun.isShoot3Steps, player);
}

void MainUIEvent::FireBtnOnClick(bool isFirstTime, PlayerController& player) {
    if (DSystem::instance()->isGameEnded ||
        (!player.IsMain() && !PlayerAutoPlay::Of(player).CurrentTarget())) {
        player.gun->StopShotting();
    } else if (player.skipshotintime > 0) {
        player.skipshotintime -= TimeScaleManager::ScaleDeltaTime();
    } else if (!player.gun->GunCanFire()) {
        if (playerCtrl == &player) CannotFireAction();
    } else if (!moveZCamTween.IsRunning()) {
        player.firingData->Reset();
        player.gun->SetTT();
        player.Fire(isFirstTime);
    }
}

void MainUIEvent::CannotFireAction() {
    GunController& gun = *playerCtrl->gun;
    if (gun.isUltimateShooting) return;
    if (DSystem::instance()->GetCurBulletGun(gun.gunID) > 0)
        gun.CheckAndReload();
    else if (gun.handStatus == TwoHandStatus::Idle)
        SoundManager::instance()->GunBulletEmpty(&gun);
}

bool MainUIEvent::Reload() {
    GunController& gun = *playerCtrl->gun;
    if (playerCtrl->IsActiveSkillExplosiveTouch() || gun.isUltimateShooting) return false;
    if (gun.CurrentGun) gun.CurrentGun->ClickReload();
    if (gun.Is(GunType::Bee)) gun.normalReload = true;
    gun.DoReload();
    return true;
}

void MainUIEvent::ADSBtnOnClick() {
    if (playerCtrl->gun->isLoading || playerCtrl->gun->isReloading) return;
    playerCtrl->isAds = !playerCtrl->isAds;
    playerCtrl->ActiveADS(playerCtrl->isAds);
    if (const UpgradeWeaponRecord* first = DSystem::instance()->GetCurEquipedGun(0))
        BattleTracking::CountAimDownSights(first->idItem);
}

}  // namespace Orvale
