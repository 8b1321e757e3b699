#pragma once

#include "core/paths/catmull_rom.h"
#include "engine/scene/component.h"

namespace Orvale {

DESCRIBED_ENUM(WayPointAction, int, JumNow = 0, StepUpFence = 1, StepUp = 2, AttackNow = 3, None = 4)

// A place that an enemy goes to first, and what he does there.
class ZombieWayPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    JumpPathInfo GetJumpPathInfo() const;  // ahead and down
    static engine::Vec3 CheckJumpDesUnderground(engine::Vec3 landing,
                                                bool isTilted);  // lifts it out of walls

    WayPointAction ActionType = WayPointAction::JumNow;

private:
    bool UseJumpLen = false;
    float JumpRange = 2.5f, jumpRangeDefault = 2;
    float checkRange = 35;  // how far down the ground may be
};

}  // namespace Orvale
