#pragma once

#include <functional>

#include "engine/core/event.h"

// Runs actions later, once or again and again. A timer ends when its Subscription is disposed, and when its
// `owner` is destroyed. Without an owner it goes on until the end of the run.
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
