#include "ui/screens/hud/beegun_crosshair.h"

#include "battle/fast_collider.h"

namespace Orvale {

DESCRIBE(BeegunCrosshair)

void BeegunCrosshair::Follow(const engine::Ref<FastCollider>& target) {
    DisableTarget(myTarget);
    if (target) SetTarget(target, /*rank=*/0);
}

}  // namespace Orvale
