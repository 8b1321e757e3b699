#pragma once

#include "engine/animation/animator.h"
#include "engine/animation/curve.h"  // for behaviours that move something along a curve

namespace engine {

// The base of classes whose functions run while an animator plays a certain state. A controller's file names
// the behaviours of each state and sets their fields. Every animator has its own instances, and makes new
// ones whenever it begins anew.
class StateBehaviour : public Referable {
    DESCRIBED(Referable)
public:
    int Layer() const { return layer; }
    const StateInfo& State() const { return state; }  // as it was at the last call of a function below

protected:
    StateBehaviour() { MakeShared(); }  // a behaviour is deleted together with the last reference to it

    // Called when the state starts. A fade into the state begins at this moment.
    virtual void OnEnter(Animator& animator) { (void)animator; }
    // Called in every later frame, also during the fades into the state and out of it. `progress` is how
    // often the clip has played: 1.5 in the middle of the second time.
    virtual void OnFrame(Animator& animator, float progress) { (void)animator, (void)progress; }
    // Called when the fade to the next state has ended, or before the fade if the same state starts again.
    // Not called when the animator is switched off.
    virtual void OnExit(Animator& animator) { (void)animator; }

private:
    friend class Animator;

    int layer = 0;
    StateInfo state;
};

}  // namespace engine
