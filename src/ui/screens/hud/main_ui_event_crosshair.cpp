#include <algorithm>
#include <cmath>

#include "battle/gameplay.h"
#include "config/tables/gear/config_drone.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "player/auto_aim_manager.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/e_popup.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/popup_of_damage.h"
#include "ui/screens/hud/overlays/shot_popup.h"
#include "ui/screens/hud/target_panel.h"
#include "ui/screens/hud/widgets/auto_aim_panel.h"
#include "ui/screens/hud/widgets/segment_ring.h"

namespace Orvale {

namespace {

constexpr engine::Colour kHitRed{1, 0, 0, 1}, kGearOrange{1, 0.45f, 0, 1};
constexpr float kSpreadPerRadius = 3.5f;  // pixels on the HUD for each unit of GunController::curRadius

// Half the time between two shots, in seconds. A mark that flashes for so long is gone before the next shot.
float HalfInterval(const GunController& gun) { return static_cast<float>(gun.fireRate) / 2000; }

bool IsBattleDecided() { return DSystem::instance()->isWin || Gameplay::instance()->Showlosegame; }

}  // namespace

// ---- The gun's crosshair, and the ring while it reloads

void MainUIEvent::ShowTargetPanel(float delay, GunController& gun) {
    if (IsActive() && !IsBattleDecided())
        StartRoutine(SetVisibleTargetPanel(delay, /*visible=*/true, &gun, /*time=*/0));
}

void MainUIEvent::HideTargetPanel(float delay, GunController& gun, float time) {
    if (IsActive() && !IsBattleDecided())
        StartRoutine(SetVisibleTargetPanel(delay, /*visible=*/false, &gun, time));
}

engine::Routine<> MainUIEvent::SetVisibleTargetPanel(float delay, bool visible, Ref<GunController> gun,
                                                     float time) {
    co_await engine::Seconds(delay);
    // `visible` is false when a reload begins. Without any time for the reload, nobody would see the ring.
    const bool isReloadWithoutTime = !visible && time == 0;
    if (!gun || isReloadWithoutTime) co_return;
    reloadTweener.Kill();
    gun->isReloading = !visible;
    if (visible) {
        UpdateGunTypeForPlayer(*gun->playerController);
        UpdateTaget(*gun);
        reloadPanel->SetActive(false);
    } else {
        reloadTweener = ReloadCrosshairAnim(time);
    }
}

// The ring has a segment for each bullet of the clip, but never so few or so many that it would no longer
// look like a ring of segments.
engine::Tween MainUIEvent::ReloadCrosshairAnim(float time) {
    constexpr int kFewestSegments = 5, kMostSegments = 40;
    reloadImg->count = std::clamp(playerCtrl->bulletController->clipSize, kFewestSegments, kMostSegments);
    reloadImg->percent = 0;
    reloadPanel->SetActive(true);
    return engine::Tween::Run(*this, time, [this](float t) { reloadImg->percent = t; })
        .Ease(engine::Ease::InSine);
}

// Chooses the crosshair. Only guns of the type AutoAim have one of their own, `TargetAutoAim`. Targets that
// the previous gun has locked are released, unless the new gun aims by itself, too.
void MainUIEvent::UpdateGunTypeForPlayer(PlayerController& player) {
    const UpgradeWeaponRecord* record =
        player.gun->gunConfig ? player.gun->gunConfig : DSystem::instance()->GetDefaultGun();
    if (!record || !player.IsMain()) return;
    const GunType type{record->gunType};
    TargetAutoAim->Object().SetActive(type == GunType::AutoAim);
    if (type == GunType::AutoAim)
        targetPanel->DisableAll();
    else
        targetPanel->SetTypeTarget(*record);
    targetPanel->ActiveSpecialBorder(type == GunType::Blaster);  // shows how far the blaster is charged
    if (!player.autoAimManager) return;
    if (type == GunType::AutoAim || type == GunType::RocketLauncher)
        player.autoAimManager->DoSetTarget();  // has no effect
    else
        player.autoAimManager->VisibleAllTarget();  // releases all targets, in spite of the name
}

void MainUIEvent::UpdateTaget(const GunController& gun) {
    if (DSystem::instance()->curSceneID == SceneID::Map) return;  // there is no battle on the map
    const float spread = gun.curRadius * kSpreadPerRadius;
    if (std::isnan(spread))
        engine::log::Error(
            engine::Format("Wrong calculation !!! {0} : 0 : 100 : {1}", gun.curAccuracy, gun.curRadius));
    else if (gun.playerController->IsMain())
        // The marks move outwards as the spread grows; those of the lightning gun move inwards.
        targetPanel->UpdateAccuracy(gun.IsBrokenThorActive() ? -spread : spread);
}

// ---- What a shot did

// A hit on a protected part flashes no hit mark. HitPart has flashed a shield for it.
void MainUIEvent::ShowMarkers(const GunController& gun, bool hasKilled) {
    constexpr float kKillSeconds = 0.125f;
    if (hasKilled) killZombiePanel->Flash(kKillSeconds, kHitRed);
    if (!hitImmune) hitZombiePanel->Flash(HalfInterval(gun), kHitRed);
}

void MainUIEvent::DrawCrosshairHitShield() {
    hitZombiePanel->Flash(HalfInterval(*playerCtrl->gun), kGearOrange);
}

void MainUIEvent::ShowOverheat(bool show) {
    constexpr float kDimmed = 0.25f;  // from 0 for invisible to 1
    brokenThorOverheat->SetActive(show);
    targetPanel->UpdateAlpha(show ? kDimmed : 1);  // the gun can't fire until it is cold again
}

void MainUIEvent::PlayHitShieldPanelAnimation(float duration) { hitShieldPanel->Flash(duration); }

void MainUIEvent::ShowPopup(ePopup popup) {
    const auto& controller = GuiManager::instance()->shotPopupController;
    if (controller && controller->shotPopup) controller->shotPopup->CreateShotEffect(popup);
}

void MainUIEvent::ShotPopupByDamageType(DamageType damageType, ePopup popup) {
    if (damageType != DamageType::Normal)
        ShowPopup(popup == ePopup::None ? PopupOfDamage(damageType) : popup);
}

void MainUIEvent::DroneAssistText(const DroneConfig* drone) {
    constexpr ePopup kNames[] = {ePopup::CylopDrone, ePopup::HunterDrone, ePopup::CaterpillarDrone};
    if (!drone) return;
    const bool hasName = drone->idItem >= 1 && drone->idItem <= 3;   // 1 is the id of the first drone
    ShowPopup(hasName ? kNames[drone->idItem - 1] : ePopup::Fatal);  // Fatal shows nothing
}

}  // namespace Orvale
