#pragma once

#include "engine/animation/state_behaviour.h"
#include "engine/core/event.h"

namespace Orvale {

// Tells listeners what its state does. They find it with Animator::Behaviour.
class AnimationEventHandler : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
public:
    engine::Event<> Entered, Triggered, Exit;

private:
    void OnEnter(engine::Animator&) override { Entered(); }
    void OnFrame(engine::Animator&, float progress) override;
    void OnExit(engine::Animator&) override;

    float normalizedTriggerTime = 0;  // the share of the clip at which Triggered is raised, once a visit
    bool _wasTriggered = false;
};

}  // namespace Orvale
