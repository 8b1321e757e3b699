#pragma once

#include "engine/animation/animator.h"
#include "engine/animation/curve.h"  // behaviours like to move things along one

namespace engine {

// Plays with one state of an animator. A controller's file names behaviours in its states and sets their
// fields; every animator has its own instances, which live as long as it plays the controller.
class StateBehaviour : public Referable {
    DESCRIBED(Referable)
public:
    int Layer() const { return layer; }
    const StateInfo& State() const { return state; }  // as it is in the present call

protected:
    StateBehaviour() { MakeShared(); }

    virtual void OnEnter(Animator& animator) { (void)animator; }
    // Every frame after that, also while a fade leads into the state or out of it. The progress is 1 after
    // the first play-through and goes on.
    virtual void OnFrame(Animator& animator, float progress) { (void)animator, (void)progress; }
    // Once a fade has led out of it. Not when the animator is switched off.
    virtual void OnExit(Animator& animator) { (void)animator; }

private:
    friend class Animator;

    int layer = 0;
    StateInfo state;
};

}  // namespace engine
