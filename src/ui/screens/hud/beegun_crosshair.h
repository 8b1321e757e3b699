#pragma once

#include "ui/screens/hud/auto_target_crosshair.h"

namespace Orvale {

// The bee gun shoots bees that find their targets themselves. This mark shows the target of the last bee.
class BeegunCrosshair : public AutoTargetCrosshair {
    DESCRIBED(AutoTargetCrosshair)
public:
    void Follow(const engine::Ref<FastCollider>& target);  // without a target, the mark hides

private:
    void OnLateFrame() override { UpdateTargetPosition(); }
};

}  // namespace Orvale
