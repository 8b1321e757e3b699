#include "battle/level/butcher_points.h"

namespace Orvale {

DESCRIBE(ButcherMovement, BeginAppearPos, AppearPos, HidePos, ShowAfterPos)
DESCRIBE(ButcherPositionManager, AppearPos, GunAttackPos, MovingCheckPoint, DrewBackDir, Target)

bool ButcherPositionManager::IsAtPos(engine::Vec3 position, std::size_t attackPoint) const {
    return Distance(position, GunAttackPos.at(attackPoint)->Position()) < 1;
}

}  // namespace Orvale
