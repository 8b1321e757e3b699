#pragma once

#include <functional>

#include "engine/core/event.h"

// Runs actions later, once or again and again. A timer ends when Dispose of its Subscription is called, and
// when its `owner` is destroyed. Code can ignore the Subscription: the timer then goes on. After a long
// frame, a repeated action runs once for each time at which it was due.
namespace engine {

class Timer {
public:
    using Action = std::function<void()>;

    // Time::Scale slows down these two timers. `Every` runs once a frame if `seconds` is 0.
    static Subscription After(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription Every(float seconds, Action action, const Referable* owner = nullptr);
    // Time::Scale has no effect on the following timers.
    static Subscription AfterReal(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription EveryReal(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription EveryFrame(Action action, const Referable* owner = nullptr);

    // Called once a frame. Runs the actions that are due.
    static void RunDue();
};

}  // namespace engine
