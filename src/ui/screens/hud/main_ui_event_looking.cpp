// Looking around, and where the controls lie.
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_player_position.h"
#include "engine/core/timer.h"
#include "engine/render/camera.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/button.h"
#include "engine/ui/touch_area.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "ui/host/gui_player_setting_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/button_layout.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/view_switch.h"

namespace Orvale {

using engine::Rotation, engine::Tween, engine::Vec2;

namespace {

constexpr float kStepBack = 3.5f;  // metres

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
    ButtonLayout{*FireArea, AimArea->Box(), *BtnFire, *BtnReload, *BtnChangeGun, *BtnAimDownSights}.Apply(
        layout);

    // What the player can't move goes along to the other side.
    const float side = layout.IsAimLeft ? 1 : -1;
    const auto named = [this](const char* name) {
        return engine::FindNearestBelow(Object(), name)->Get<engine::Box>();
    };
    const auto mirrored = [side](const engine::Box& box, float usual) {
        return Vec2{std::abs(box.Offset().x) * usual * side, box.Offset().y};
    };
    const auto howl = named("howlGroup"), hologram = named("hologramBtnUI"), clip = named("Ammunition"),
               seconds = named("timeLb");
    // The fire button is mirrored, but not the picture of a mouse on it.
    named("FireKey")->Object().SetLocalScale({side, 1, 1});
    ButtonLayout::Place(btnSwitch->Box(), layout, false, 0.5f, mirrored(btnSwitch->Box(), 1));
    ButtonLayout::Place(*hologram, layout, false, 0, mirrored(*hologram, 1));
    ButtonLayout::Place(*howl, layout, true, 0, mirrored(*howl, -1));
    seconds->SetOffset(mirrored(*seconds, 1));  // beside the button, towards the middle
    const Vec2 fromCorner = mirrored(*clip, 1);
    clip->SetAnchor(layout.IsAimLeft ? engine::Align::BottomLeft : engine::Align::BottomRight);
    clip->SetOffset(fromCorner);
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
    CameraController& camera = *playerCtrl->gun->CameraController;
    if (on && hidePlayer) {
        moveZCamTween.Complete();
        if (!playerCamPos) playerCamPos = camera.DefaultCameraLocalPos();
        const engine::Vec3 back = camera.DefaultCameraLocalRot().Forward() * -kStepBack;
        camera.SetDefaultCameraLocalPos(*playerCamPos + back);
    } else if (!on && playerCamPos) {
        moveZCamTween = Tween::To(
            *playerCtrl->gun, [&camera] { return camera.DefaultCameraLocalPos(); },
            [&camera](engine::Vec3 place) { camera.SetDefaultCameraLocalPos(place); },
            *std::exchange(playerCamPos, {}), 0.5f);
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
