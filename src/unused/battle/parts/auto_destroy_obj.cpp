/*
 * Adds up frame times and destroys the object once they reach the limit.
 */
#include "unused/battle/parts/auto_destroy_obj.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(AutoDestroyObj, time)

void AutoDestroyObj::OnFrame() {
    elapsedTime += engine::Time::Delta();
    // With time left at 0 this happens on the first frame.
    if (elapsedTime >= time) Object().Destroy();
}

}  // namespace Orvale
