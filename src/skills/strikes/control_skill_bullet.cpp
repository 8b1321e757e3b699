/*
 * Turns the ability's shot into one straight segment from the main camera and hands it to the
 * player's callback.
 */
#include "skills/strikes/control_skill_bullet.h"

#include "engine/render/camera.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(ControlSkillBullet)

void ControlSkillBullet::FireSpAb(SpAb& spAb, PlayerController& playerController) {
    constexpr float kReach = 100;
    const engine::SceneObject& eye = playerController.mainCamera->Object();
    // With the eye at (0, 0, 0) and a forward of (0, 0, 1), the end is (0, 0, 100).
    playerController.UseSpAbCallBack(spAb, eye.Position(), eye.Position() + eye.Forward() * kReach);
    Object().Destroy();
}

}  // namespace Orvale
