// Turning the player's view, and placing the controls where he has arranged them.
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

constexpr float kStepBack = 3.5f;  // metres by which the camera moves back for a boss's entrance

const ConfigPlayerPositionRecord* CurrentStandPoint() {
    const DSystem& system = *DSystem::instance();
    return ConfigManager::instance()->configPlayerPos()->GetConfigBySceneId(
        static_cast<int>(system.curSceneID), system.GetPlayerPosIndex());
}

// `SpawnV2` is 2 for missions with a file of their own, which also says where enemies appear.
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

    // The player can't arrange the controls below one by one. If he aims with the other hand, they change
    // sides together with the rest. The templates place them for aiming on the left side. `height` is the
    // place on the edge of the screen, from 0 at the bottom to 1.
    constexpr float kUsuallyAtLeft = 1, kUsuallyAtRight = -1;
    const float side = layout.IsAimLeft ? 1 : -1;
    const auto named = [this](const char* name) {
        return engine::FindNearestBelow(Object(), name)->Get<engine::Box>();
    };
    const auto mirrored = [side](const engine::Box& box, float usualSide) {
        return Vec2{std::abs(box.Offset().x) * usualSide * side, box.Offset().y};
    };
    const auto howl = named("howlGroup"), hologram = named("hologramBtnUI"), clip = named("Ammunition"),
               seconds = named("timeLb");
    // The fire button's picture is mirrored. The small mouse on it is mirrored again, so that it looks as
    // usual.
    named("FireKey")->Object().SetLocalScale({side, 1, 1});
    // `isWithFire` places a box at the edge of the screen beside the fire button, or else at the other edge.
    ButtonLayout::Place(btnSwitch->Box(), layout, /*isWithFire=*/false, /*height=*/0.5f,
                        mirrored(btnSwitch->Box(), kUsuallyAtLeft));
    ButtonLayout::Place(*hologram, layout, /*isWithFire=*/false, /*height=*/0,
                        mirrored(*hologram, kUsuallyAtLeft));
    ButtonLayout::Place(*howl, layout, /*isWithFire=*/true, /*height=*/0, mirrored(*howl, kUsuallyAtRight));
    // The hologram's remaining seconds stand beside its button, towards the middle of the screen.
    seconds->SetOffset(mirrored(*seconds, kUsuallyAtLeft));
    const Vec2 fromCorner = mirrored(*clip, kUsuallyAtLeft);
    clip->SetAnchor(layout.IsAimLeft ? engine::Align::BottomLeft : engine::Align::BottomRight);
    clip->SetOffset(fromCorner);
}

void MainUIEvent::OnDrag(const engine::Touch& touch) {
    if (playerCtrl)  // the second argument is ignored: the function never smooths the movement
        playerCtrl->NewUpdateCamera(touch.moved, static_cast<int>(SmoothType::SMOOTH_TYPE_NORMAL));
}

bool MainUIEvent::HasTwoSides() const {
    // `SwitchL` and `SwitchR` are the yaws of the left and the right side.
    const ConfigPlayerPositionRecord* point = CurrentStandPoint();
    return DSystem::instance()->curSceneID == SceneID::RailRoad ||
           (point && point->SwitchL != point->SwitchR);
}

// Turns the player round. On the map RailRoad he can look in all directions, and turns to the next stop. At
// other places there are two sides. Missions with their own spawn points only turn him back to the front.
void MainUIEvent::SwitchBtnOnClick() {
    if (playerCtrl->IsActiveSkillExplosiveTouch()) return;   // the skill keeps the player's view where it is
    const float yaw = playerCtrl->Object().LocalAngles().y;  // degrees
    float next = yaw;
    if (DSystem::instance()->curSceneID == SceneID::RailRoad)
        next = ViewSwitch::NextStopToTheLeft(yaw, config360Angle);
    else if (BringsOwnSpawnPoints())
        next = 0;
    else if (const ConfigPlayerPositionRecord* point = CurrentStandPoint())
        next = ViewSwitch::OtherSide(yaw, point->SwitchL, point->SwitchM, point->SwitchR);
    if (next != yaw) playerCtrl->SetPlayerRotation(Rotation::Euler(0, next, 0));
}

// Opens the older settings of the controls. No button calls this.
void MainUIEvent::BtnPlayerSettingOnClick() {
    GuiManager& host = *GuiManager::instance();
    host.Show(host.uiPlayerSettingController);
    host.Hide(host.mainUIController);
    DSystem::instance()->SwitchState(GameState::GAME_STATE_IGM);
}

// ---- A boss's entrance

// Nobody dies here, in spite of the name. With `on` the entrance begins: the controls vanish, the trigger is
// released, and one second later the player turns to `target`. `hidePlayer` also moves the camera back.
void MainUIEvent::ToggleDead(bool on, bool hidePlayer, const ObjectRef& target) {
    constexpr float kSecondsUntilTurn = 1, kSecondsToReturn = 0.5f;
    controllUI->SetActive(!on);
    CameraController& camera = *playerCtrl->gun->CameraController;
    if (on && hidePlayer) {
        moveZCamTween.Complete();  // the camera may still be on its way back from the last entrance
        if (!playerCamPos) playerCamPos = camera.DefaultCameraLocalPos();
        const engine::Vec3 back = camera.DefaultCameraLocalRot().Forward() * -kStepBack;
        camera.SetDefaultCameraLocalPos(*playerCamPos + back);
    } else if (!on && playerCamPos) {
        const engine::Vec3 usualPlace = *playerCamPos;
        playerCamPos.reset();
        moveZCamTween = Tween::To(
            *playerCtrl->gun, [&camera] { return camera.DefaultCameraLocalPos(); },
            [&camera](engine::Vec3 place) { camera.SetDefaultCameraLocalPos(place); }, usualPlace,
            kSecondsToReturn);
    }
    if (on) OnFireBtnPressEvent(/*isPressed=*/false, *playerCtrl);
    if (on && target) {
        engine::Timer::After(
            kSecondsUntilTurn, [this, target] { TurnPlayerTo(target); }, this);
    } else {
        targetToLook = nullptr;
        tweenerLookAtTarget.Kill();
    }
}

// Turns the player to the target within a second. `destinationRot` follows the turn, because otherwise the
// player would turn back at once. After the turn, FaceTarget keeps him looking at the target.
void MainUIEvent::TurnPlayerTo(const ObjectRef& target) {
    if (!target) return;
    const Rotation towardsTarget = Rotation::Look(target->Position() - playerCtrl->Position());
    tweenerLookAtTarget = Tween::Turn(playerCtrl->Object(), towardsTarget, /*seconds=*/1)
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
