#pragma once

#include "engine/animation/state_behaviour.h"
#include "engine/core/event.h"

namespace Orvale {

// Tells other code when the animator enters a state, reaches a certain moment of it, and leaves it. Such code
// gets this behaviour from Animator::Behaviour and adds itself to the events.
class AnimationEventHandler : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
public:
    engine::Event<> Entered, Triggered, Exit;

private:
    void OnEnter(engine::Animator&) override { Entered(); }
    void OnFrame(engine::Animator&, float progress) override;
    void OnExit(engine::Animator&) override;

    float normalizedTriggerTime = 0;  // the part of the clip (0 to 1) after which Triggered is raised
    bool _wasTriggered = false;       // whether Triggered was raised since the state was entered
};

}  // namespace Orvale
