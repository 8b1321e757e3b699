#include "zombies/bosses/phases/camera_push.h"

#include <algorithm>

#include "config/tables/guns/config_gun_transform.h"
#include "engine/core/timer.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Ease, engine::Vec3;

float CameraStroke::At(float time) const {
    if (time < seconds) return by * Eased(Ease::InOutSine, time / seconds);
    const float goingBack = time - seconds - hold;  // seconds since the way back has begun
    if (goingBack <= 0) return by;
    return goingBack < back ? by * (1 - Eased(backEase, goingBack / back)) : 0;
}

void CameraPush::Begin(const CameraStroke& zoom, const CameraStroke& forward, const CameraStroke& up,
                       std::function<void()> onComplete) {
    End();
    engine::SceneObject& view = GameHub::instance()->player->mainCamera->Object();
    const float length = std::max({zoom.Length(), forward.Length(), up.Length()});
    tween = engine::Tween::Run(view, length, [=, this](float t) {
                Show(zoom.At(t * length), {0, up.At(t * length), forward.At(t * length)});
            }).Ease(Ease::Linear);
    if (onComplete) completion = engine::Timer::After(forward.Length(), std::move(onComplete), &view);
}

void CameraPush::End() {
    completion.Dispose();
    if (!tween.IsRunning()) return;
    tween.Kill();
    if (GameHub::instance()->player) Show(0, {});
}

// The usual view can change during the push, so it is asked for in each frame: the player may begin to aim
// through his sights (`isAds`), and after a boss's entrance the camera may still be on its way back.
void CameraPush::Show(float zoom, Vec3 step) const {
    const PlayerController& player = *GameHub::instance()->player;
    const float usualFieldOfView =
        player.isAds ? static_cast<float>(player.gunADS->ADSFov) : GunController::DEFAULT_CAM_FOV;
    player.mainCamera->SetFieldOfView(usualFieldOfView - zoom);
    player.mainCamera->Object().SetLocalPosition(player.gun->CameraController->DefaultCameraLocalPos() +
                                                 step);
}

}  // namespace Orvale
