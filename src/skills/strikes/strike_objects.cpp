/*
 * Describes the seven strike components and defines the two methods that need more than stored
 * numbers: one spawns from the effect pool, the other aims through the player's camera.
 */
#include "skills/strikes/strike_objects.h"

#include "effects/effect_pool_manager.h"
#include "engine/render/camera.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(FlameDamage)
DESCRIBE(HadesSkill)
DESCRIBE(ZeusSkill)
DESCRIBE(DeathTimer)
DESCRIBE(RocketLauncherBullet)
DESCRIBE(RocketLauncherBulletPiece)
DESCRIBE(ControlSkillBullet)

engine::Ref<DeathTimer> DeathTimer::CreateObject() {
    const auto made = EffectPoolManager::instance()->SpawnEff("Effects/EF_DeathTimer");
    // The spawn can fail, and then the caller gets null instead of a component.
    return made ? made->Get<DeathTimer>() : nullptr;
}

void ControlSkillBullet::FireSpAb(SpAb& spAb, PlayerController& playerController) {
    constexpr float kReach = 100;
    const engine::SceneObject& eye = playerController.mainCamera->Object();
    playerController.UseSpAbCallBack(spAb, eye.Position(), eye.Position() + eye.Forward() * kReach);
    // The bullet serves a single shot, so callers must not use it after this call.
    Object().Destroy();
}

}  // namespace Orvale
