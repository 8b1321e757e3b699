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
constexpr float kSpreadPerRadius = 3.5f;

float HalfInterval(const GunController& gun) { return static_cast<float>(gun.fireRate) / 2000; }

bool HasOutcomeOnScreen() { return DSystem::instance()->isWin || Gameplay::instance()->Showlosegame; }

}  // namespace

// ---- The gun's crosshair, and the ring while it reloads

void MainUIEvent::ShowTargetPanel(float delay, GunController& gun) {
    if (IsActive() && !HasOutcomeOnScreen()) StartRoutine(SetVisibleTargetPanel(delay, true, &gun, 0));
}

void MainUIEvent::HideTargetPanel(float delay, GunController& gun, float time) {
    if (IsActive() && !HasOutcomeOnScreen()) StartRoutine(SetVisibleTargetPanel(delay, false, &gun, time));
}

engine::Routine<> MainUIEvent::SetVisibleTargetPanel(float delay, bool visible, Ref<GunController> gun,
                                                     float time) {
    co_await engine::Seconds(delay);
    if (!gun || (!visible && time == 0)) co_return;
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

engine::Tween MainUIEvent::ReloadCrosshairAnim(float time) {
    reloadImg->count = std::clamp(playerCtrl->bulletController->clipSize, 5, 40);
    reloadImg->percent = 0;
    reloadPanel->SetActive(true);
    return engine::Tween::Run(*this, time, [this](float t) { reloadImg->percent = t; })
        .Ease(engine::Ease::InSine);
}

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
    targetPanel->ActiveSpecialBorder(type == GunType::Blaster);
    if (!player.autoAimManager) return;
    if (type == GunType::AutoAim || type == GunType::RocketLauncher)
        player.autoAimManager->DoSetTarget();
    else
        player.autoAimManager->VisibleAllTarget();
}

void MainUIEvent::UpdateTaget(const GunController& gun) {
    if (DSystem::instance()->curSceneID == SceneID::Map) return;
    const float spread = gun.curRadius * kSpreadPerRadius;
    if (std::isnan(spread))
        engine::log::Error(
            engine::Format("Wrong calculation !!! {0} : 0 : 100 : {1}", gun.curAccuracy, gun.curRadius));
    else if (gun.playerController->IsMain())
        targetPanel->UpdateAccuracy(gun.IsBrokenThorActive() ? -spread : spread);
}

// ---- What a shot did

void MainUIEvent::ShowMarkers(const GunController& gun, bool hasKilled) {
    if (hasKilled) killZombiePanel->Flash(0.125f, kHitRed);
    if (!hitImmune) hitZombiePanel->Flash(HalfInterval(gun), kHitRed);
}

void MainUIEvent::DrawCrosshairHitShield() {
    hitZombiePanel->Flash(HalfInterval(*playerCtrl->gun), kGearOrange);
}

void MainUIEvent::ShowOverheat(bool show) {
    constexpr float kDimmed = 0.25f;  // of its opacity
    brokenThorOverheat->SetActive(show);
    targetPanel->UpdateAlpha(show ? kDimmed : 1);
}

void MainUIEvent::PlayHitShieldPanelAnimation(float duration) { hitShieldPanel->Flash(duration); }

void MainUIEvent::ShowPopup(ePopup popup) {
    const auto& host = GuiManager::instance()->shotPopupController;
    if (host && host->shotPopup) host->shotPopup->CreateShotEffect(popup);
}

void MainUIEvent::ShotPopupByDamageType(DamageType damageType, ePopup popup) {
    if (damageType != DamageType::Normal)
        ShowPopup(popup == ePopup::None ? PopupOfDamage(damageType) : popup);
}

void MainUIEvent::DroneAssistText(const DroneConfig* drone) {
    constexpr ePopup kByDrone[] = {ePopup::CylopDrone, ePopup::HunterDrone, ePopup::CaterpillarDrone};
    if (drone)
        ShowPopup(drone->idItem >= 1 && drone->idItem <= 3 ? kByDrone[drone->idItem - 1] : ePopup::Fatal);
}

}  // namespace Orvale
