#include "battle/level/zombie_placement.h"

#include "battle/level/zombie_way_point.h"
#include "core/list_extensions.h"

namespace Orvale {

DESCRIBE(ZombiePlacement, appearanceType, zombieRotate, Target, longRangeAttack, fallDownHeight, AppearHeight,
         AppearJumpDistance, AppearJumpRunHeight, SkipFalldownStep0, Snap)

engine::Ref<engine::SceneObject> ZombiePlacement::GetTargetShouldBeGo() const {
    auto present = Target;
    std::erase_if(present, [](const auto& target) { return !target; });
    return ListExtensions::RandomElement(present);
}

void ZombiePlacement::Snap() {
    SetPosition(ZombieWayPoint::OnWalkableGround(Position()));
    zombieRotate = Object().Angles().y;
}

}  // namespace Orvale
