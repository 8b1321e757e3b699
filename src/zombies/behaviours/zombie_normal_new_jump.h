#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

class ZombieNormalNew;

// Carries one of the crawling kinds from wall to wall between two moments of the clip that it plays.
class ZombieNormalNewJump : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class EndStep { None, WaitingEnd, End };

    void SetData(ZombieNormalNew& zombie, float timeStartJump, float timeEndJump, engine::Vec3 endPosition,
                 const engine::Rotation& endQuaternion, float jumpSpeed);

    // Both are written by SurfaceWalker: how the enemy is turned as it sets off, and whether its landing is
    // over.
    engine::Rotation cacheQuaternion;
    EndStep JumpEndStep = EndStep::None;

private:
    void OnLateFrame() override;

    enum class MyState { None, Start, Jump, End } myState = MyState::None;
    engine::Ref<ZombieNormalNew> zombie;
    float timeStartJump = 0, timeEndJump = 1, jumpSpeed = 1;
    engine::Vec3 cachePos, endPosition;
    engine::Rotation endQuaternion;
};

}  // namespace Orvale
