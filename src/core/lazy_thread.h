#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Orvale {

// Lets other threads run code on the game's main thread. Their actions run in the next physics step, in the
// order in which they were added. While the game is paused there are no physics steps, so the actions wait.
class LazyThread : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    // Creates the component that runs the actions, on an object that all scenes keep. Further calls do
    // nothing.
    static void InitMainThreadExecuter();

    // Can be called from any thread. If an action raises an error, the rest of that step's actions are lost.
    static void ExecuteInPhysicsStep(Action action);

private:
    void OnCreate() override;
    void OnDisable() override;
    void OnPhysicsStep() override;
};

}  // namespace Orvale
