#include "battle/props/obstacle_scroll_door.h"

#include "effects/sound_manager.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "terms/effect_id.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(ObstacleScrollDoor, scrollup, TimeOpen, useForce, Force, forDir, DropEff, PhysicsCol)

void ObstacleScrollDoor::GetAttackEffect() {
    shakeeffect.Complete();
    const Vec3 rest = Object().LocalAngles();
    constexpr float kShakeDegrees = 6;
    ShakeAngles({kShakeDegrees, rest.y, rest.z}, {-kShakeDegrees, rest.y, rest.z});
}

void ObstacleScrollDoor::Down() {
    ObstacleBase::Down();
    if (!useForce || !forDir) {
        Tween::MoveLocal(Object(), scrollup, TimeOpen);
        return;
    }
    Get<engine::Collider>()->SetEnabled(false);
    SoundManager::instance()->PlayAudio2D(EffectID::DoorKick, /*delay=*/0.5f);
    KnockLoose(*PhysicsCol, /*mass=*/75, *forDir, Force);
    if (DropEff) DropEff->GetBelow<engine::ParticleSystem>()->Play();
}

}  // namespace Orvale
