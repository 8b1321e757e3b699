#pragma once

#include "ui/screens/hud/auto_target_crosshair.h"

namespace Orvale {

// The mark on whom the last bee flies to.
class BeegunCrosshair : public AutoTargetCrosshair {
    DESCRIBED(AutoTargetCrosshair)
public:
    void Follow(const engine::Ref<FastCollider>& target);  // absent: nobody

private:
    void OnLateFrame() override { UpdateTargetPosition(); }
};

}  // namespace Orvale
