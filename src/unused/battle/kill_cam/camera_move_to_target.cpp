/*
 * Plays a camera move as one sequence: glide and turn together, then prepare, a rest, and collide.
 */
#include "unused/battle/kill_cam/camera_move_to_target.h"

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CameraMoveToTarget, moveTime, waitTimeToComplete)

void CameraMoveToTarget::Move(Vec3 position, const Rotation& turn, Callback prepare, Callback collide) {
    // The rest is the last second of moveTime: with 3.5 the glide takes 2.5 seconds.
    Sequence(*this)
        .Append(Tween::Move(Object(), position, moveTime - 1).Ease(Ease::OutQuad))
        .Join(Tween::Turn(Object(), turn, moveTime - 1).Ease(Ease::Linear))
        .AppendCall([prepare] { prepare(1); })
        .AppendWait(1)
        .AppendCall([this, collide] { collide(waitTimeToComplete); })
        .Play(true);
}

}  // namespace Orvale
