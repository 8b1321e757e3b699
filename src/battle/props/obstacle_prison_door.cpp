#include "battle/props/obstacle_prison_door.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(ObstaclePrisonDoor, moveDir, moveTarget, TimeOpen)

void ObstaclePrisonDoor::GetAttackEffect() {
    shakeeffect.Complete();
    Shake(
        [this, rest = Object().LocalPosition()](float t) { Object().SetLocalPosition(rest + moveDir * t); });
}

void ObstaclePrisonDoor::Down() {
    ObstacleBase::Down();
    Tween::MoveLocal(Object(), moveTarget, TimeOpen);
}

}  // namespace Orvale
