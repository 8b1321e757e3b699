/*
 * Rewinds the one timer that an object keeps, and turns another tween round each time it ends.
 */
#include "unused/ui/parts/motion/tween_loop_delay.h"

namespace Orvale {

DESCRIBE(TweenCallFunction)
DESCRIBE(TweenLoopDelay, tween, TweenDone)

engine::Ref<TweenCallFunction> TweenCallFunction::Begin(engine::SceneObject& object, float duration) {
    const auto timer = object.GetOrAdd<TweenCallFunction>();
    timer->Duration = duration;
    timer->ResetToBeginning();
    return timer;
}

void TweenLoopDelay::TweenDone() {
    // Flipped first, so after the first end isRevert is true and the tween plays backwards.
    isRevert = !isRevert;
    tween->SetEnabled(true);
    tween->Play(!isRevert);
}

}  // namespace Orvale
