#pragma once

#include "core/paths/catmull_rom.h"
#include "engine/scene/component.h"
#include "engine/scene/layers.h"
#include "terms/d_layer.h"

namespace Orvale {

// What an enemy does at a way point. JumNow is a jump down, StepUpFence a climb over a fence, StepUp a climb
// up a step. With AttackNow and None he doesn't jump.
DESCRIBED_ENUM(WayPointAction, int, JumNow = 0, StepUpFence = 1, StepUp = 2, AttackNow = 3, None = 4)

// A place to which an enemy goes first, for example a window or a fence, and what he does there.
class ZombieWayPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    JumpPathInfo GetJumpPathInfo() const;  // the jump from here forwards and down to the ground
    // If the landing is inside a wall, moves it up until it is free.
    static engine::Vec3 CheckJumpDesUnderground(engine::Vec3 landing, bool isTilted);

    // For people who build a map: the nearest point on walkable ground, or `point` itself if there is none.
    static engine::Vec3 OnWalkableGround(engine::Vec3 point);
    void Snap() { SetPosition(OnWalkableGround(Position())); }

    WayPointAction ActionType = WayPointAction::JumNow;

private:
    bool UseJumpLen = false;                       // the jump is `JumpRange` long, else `jumpRangeDefault`
    float JumpRange = 2.5f, jumpRangeDefault = 2;  // metres
    float checkRange = 35;                         // how many metres below the jump the ground is looked for
    engine::LayerMask layerMask1 = engine::LayerMask::Of(DLayer::Ground);  // what counts as ground
};

}  // namespace Orvale
