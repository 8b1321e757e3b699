// Looking around, and where the controls lie.
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_player_position.h"
#include "engine/core/timer.h"
#include "engine/render/camera.h"
#include "engine/ui/touch_area.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "ui/host/gui_manager.h"
#include "ui/host/gui_player_setting_controller.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/view_switch.h"

namespace Orvale {

using engine::Rotation, engine::Tween, engine::Vec2;

namespace {

constexpr float kStepBack = 3.5f;

void Stretch(engine::Box& area, Vec2 anchorsMin, Vec2 anchorsMax, Vec2 offsetMin, Vec2 offsetMax) {
    area.SetAnchor({anchorsMin, anchorsMax});
    area.SetPivot({});
    area.SetOffset(offsetMin);
    area.SetSize(offsetMax - offsetMin);
}

const ConfigPlayerPositionRecord* CurrentStandPoint() {
    const DSystem& system = *DSystem::instance();
    return ConfigManager::instance()->configPlayerPos()->GetConfigBySceneId(
        static_cast<int>(system.curSceneID), system.GetPlayerPosIndex());
}

bool BringsOwnSpawnPoints() {
    const DSystem& system = *DSystem::instance();
    const BattleConfig* battle = system.GetConfigByID(system.GetCurMissionSelect().battleInfoID);
    return battle && battle->SpawnV2 == 2;
}

}  // namespace

void MainUIEvent::SetCBD() {
    const auto& layout = DSystem::instance()->userData->CBDCurrent;
    if (layout.Version != CustomButtonsData::CURRENT_VERSION) return;  // none is loaded: the template's holds
    Stretch(*FireArea, layout.FireAreaAnchorsMin, layout.FireAreaAnchorsMax, layout.FireAreaOffsetMin,
            layout.FireAreaOffsetMax);
    Stretch(AimArea->Box(), layout.AimAreaAnchorsMin, layout.AimAreaAnchorsMax, layout.AimAreaOffsetMin,
            layout.AimAreaOffsetMax);
    BtnFire->SetOffset(layout.BtnFirePos);
    BtnFire->Object().SetLocalScale({layout.IsAimLeft ? 1.0f : -1.0f, 1, 1});
    BtnReload->SetOffset(layout.BtnReloadPos);
    BtnChangeGun->SetOffset(layout.BtnChangeGunPos);
    BtnAimDownSights->SetOffset(layout.BtnAimDownSightsPos);
}

void MainUIEvent::OnDrag(const engine::Touch& touch) {
    if (playerCtrl)
        playerCtrl->NewUpdateCamera(touch.moved, static_cast<int>(SmoothType::SMOOTH_TYPE_NORMAL));
}

bool MainUIEvent::HasTwoSides() const {
    const ConfigPlayerPositionRecord* point = CurrentStandPoint();
    return DSystem::instance()->curSceneID == SceneID::RailRoad ||
           (point && point->SwitchL != point->SwitchR);
}

void MainUIEvent::SwitchBtnOnClick() {
    if (playerCtrl->IsActiveSkillExplosiveTouch()) return;
    const float yaw = playerCtrl->Object().LocalAngles().y;
    float next = yaw;
    if (DSystem::instance()->curSceneID == SceneID::RailRoad)
        next = ViewSwitch::NextStopToTheLeft(yaw, config360Angle);
    else if (BringsOwnSpawnPoints())
        next = 0;
    else if (const ConfigPlayerPositionRecord* point = CurrentStandPoint())
        next = ViewSwitch::OtherSide(yaw, point->SwitchL, point->SwitchM, point->SwitchR);
    if (next != yaw) playerCtrl->SetPlayerRotation(Rotation::Euler(0, next, 0));
}

void MainUIEvent::BtnPlayerSettingOnClick() {
    GuiManager& host = *GuiManager::instance();
    host.Show(host.uiPlayerSettingController);
    host.Hide(host.mainUIController);
    DSystem::instance()->SwitchState(GameState::GAME_STATE_IGM);
}

// ---- A boss's entrance

void MainUIEvent::ToggleDead(bool on, bool hidePlayer, const ObjectRef& target) {
    controllUI->SetActive(!on);
    if (on && hidePlayer) {
        engine::SceneObject& camera = playerCtrl->mainCamera->Object();
        moveZCamTween.Complete();
        if (!playerCamPos) playerCamPos = camera.LocalPosition();
        camera.SetLocalPosition(*playerCamPos - camera.LocalTurn().Forward() * kStepBack);
    } else if (!on && playerCamPos) {
        moveZCamTween =
            Tween::MoveLocal(playerCtrl->mainCamera->Object(), *std::exchange(playerCamPos, {}), 0.5f);
    }
    if (on) OnFireBtnPressEvent(false, *playerCtrl);
    if (on && target) {
        engine::Timer::After(
            1, [this, target] { TurnPlayerTo(target); }, this);
    } else {
        targetToLook = nullptr;
        tweenerLookAtTarget.Kill();
    }
}

void MainUIEvent::TurnPlayerTo(const ObjectRef& target) {
    if (!target) return;
    tweenerLookAtTarget =
        Tween::Turn(playerCtrl->Object(), Rotation::Look(target->Position() - playerCtrl->Position()), 1)
            .OnUpdate([player = playerCtrl] { player->destinationRot = player->Turn(); })
            .OnEnd([hud = Ref<MainUIEvent>(this), target] {
                if (hud) hud->targetToLook = target;
            });
}

void MainUIEvent::FaceTarget() {
    if (targetToLook && !controllUI->IsActiveSelf())
        playerCtrl->destinationRot = Rotation::Look(targetToLook->Position() - playerCtrl->Position());
}

}  // namespace Orvale
