#pragma once

#include "core/paths/catmull_rom.h"
#include "engine/scene/component.h"
#include "engine/scene/layers.h"
#include "terms/d_layer.h"

namespace Orvale {

DESCRIBED_ENUM(WayPointAction, int, JumNow = 0, StepUpFence = 1, StepUp = 2, AttackNow = 3, None = 4)

// A place that an enemy goes to first, and what he does there.
class ZombieWayPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    JumpPathInfo GetJumpPathInfo() const;  // ahead and down
    // The landing, lifted out of walls.
    static engine::Vec3 CheckJumpDesUnderground(engine::Vec3 landing, bool isTilted);

    // For those who build a place: the nearest, or the point itself if there is none.
    static engine::Vec3 OnWalkableGround(engine::Vec3 point);
    void Snap() { SetPosition(OnWalkableGround(Position())); }

    WayPointAction ActionType = WayPointAction::JumNow;

private:
    bool UseJumpLen = false;
    float JumpRange = 2.5f, jumpRangeDefault = 2;
    float checkRange = 35;                                                 // how far down the ground may be
    engine::LayerMask layerMask1 = engine::LayerMask::Of(DLayer::Ground);  // and what counts as ground
};

}  // namespace Orvale
