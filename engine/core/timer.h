#pragma once

#include <functional>

#include "engine/core/event.h"

// Actions that run later, in the order they fall due. `owner` ends a timer with its object's life.
namespace engine {

class Timer {
public:
    using Action = std::function<void()>;

    static Subscription After(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription Every(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription AfterReal(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription EveryReal(float seconds, Action action, const Referable* owner = nullptr);
    static Subscription EveryFrame(Action action, const Referable* owner = nullptr);

    static void RunDue();  // driven by the frame loop
};

}  // namespace engine
