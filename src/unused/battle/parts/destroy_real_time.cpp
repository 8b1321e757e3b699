/*
 * Starts one timer at scene start that destroys the object when it fires.
 */
#include "unused/battle/parts/destroy_real_time.h"

#include "engine/core/timer.h"

namespace Orvale {

DESCRIBE(DestroyRealTime, t)

void DestroyRealTime::OnSceneStart() {
    engine::Timer::After(
        t, [this] { Object().Destroy(); }, this);
}

}  // namespace Orvale
