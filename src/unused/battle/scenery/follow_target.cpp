/*
 * Copies the target's position on each physics step, if there is one.
 */
#include "unused/battle/scenery/follow_target.h"

namespace Orvale {

DESCRIBE(FollowTarget, Target)

void FollowTarget::OnPhysicsStep() {
    if (Target) SetPosition(Target->Position());
}

}  // namespace Orvale
