#include "zombies/behaviours/animation_event_handler.h"

namespace Orvale {

DESCRIBE(AnimationEventHandler, normalizedTriggerTime)

void AnimationEventHandler::OnFrame(engine::Animator&, float progress) {
    if (_wasTriggered || progress < normalizedTriggerTime) return;
    _wasTriggered = true;
    Triggered();
}

void AnimationEventHandler::OnExit(engine::Animator&) {
    _wasTriggered = false;
    Exit();
}

}  // namespace Orvale
