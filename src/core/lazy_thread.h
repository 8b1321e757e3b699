#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Orvale {

// Runs on the game's thread what other threads ask for: in the next physics step, in the order in which they
// asked. Physics steps stand still while the game is paused, and so does this.
class LazyThread : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    // Makes the one that runs the actions, on a persistent object; nothing when there is one.
    static void InitMainThreadExecuter();

    // From any thread. When an action fails, those after it in the same step are dropped.
    static void ExecuteInPhysicsStep(Action action);

private:
    void OnCreate() override;
    void OnDisable() override;
    void OnPhysicsStep() override;
};

}  // namespace Orvale
