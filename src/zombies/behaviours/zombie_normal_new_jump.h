#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

class ZombieNormalNew;

// Moves an enemy who crawls on walls (a SurfaceWalker) through the air from one wall to another. The flight
// takes place between two moments of the jump's clip.
class ZombieNormalNewJump : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class EndStep { None, WaitingEnd, End };

    // Begins a jump. The flight takes place between `timeStartJump` and `timeEndJump`, which are parts of the
    // clip. During the flight the clip plays `jumpSpeed` times as fast as usual.
    void SetData(ZombieNormalNew& zombie, float timeStartJump, float timeEndJump, engine::Vec3 endPosition,
                 const engine::Rotation& endQuaternion, float jumpSpeed);

    // SurfaceWalker writes these two values.
    engine::Rotation cacheQuaternion;     // how the enemy is turned when he leaves the first wall
    EndStep JumpEndStep = EndStep::None;  // WaitingEnd from his landing until the animator's jump state ends

private:
    void OnLateFrame() override;

    enum class MyState { None, Start, Jump, End } myState = MyState::None;  // None before the first jump
    engine::Ref<ZombieNormalNew> zombie;
    float timeStartJump = 0, timeEndJump = 1, jumpSpeed = 1;
    engine::Vec3 cachePos, endPosition;  // where the flight begins and ends
    engine::Rotation endQuaternion;
};

}  // namespace Orvale
