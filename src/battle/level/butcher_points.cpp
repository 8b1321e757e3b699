#include "battle/level/butcher_points.h"

namespace Orvale {

DESCRIBE(ButcherMovement, BeginAppearPos, AppearPos, HidePos, ShowAfterPos)
DESCRIBE(ButcherPositionManager, AppearPos, GunAttackPos, MovingCheckPoint, DrewBackDir, Target)

bool ButcherPositionManager::IsAtPos(engine::Vec3 position, std::size_t attackPoint) const {
    constexpr float kReach = 1;  // metres
    return Distance(position, GunAttackPos.at(attackPoint)->Position()) < kReach;
}

}  // namespace Orvale
