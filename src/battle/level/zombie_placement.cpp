#include "battle/level/zombie_placement.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(ZombiePlacement, appearanceType, zombieRotate, Target, longRangeAttack, fallDownHeight, AppearHeight,
         AppearJumpDistance, AppearJumpRunHeight, SkipFalldownStep0)

engine::Ref<engine::SceneObject> ZombiePlacement::GetTargetShouldBeGo() const {
    auto present = Target;
    std::erase_if(present, [](const auto& target) { return !target; });
    if (present.empty()) return {};
    return present[engine::Random::Range(0, static_cast<int>(present.size()))];
}

}  // namespace Orvale
