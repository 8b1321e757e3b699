/*
 * Alternates runs along the spline with pauses of Delay seconds; the frame in which Run returns
 * false begins the pause.
 */
#include "unused/effects/scenery/border_fx.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time;

DESCRIBE(BorderFx, Delay)

void BorderFx::OnFrame() {
    if (Play)
        Play = Run();
    else if ((timeDelayCount += Time::Delta()) > Delay)
        Play = true, timeDelayCount = 0;
}

}  // namespace Orvale
