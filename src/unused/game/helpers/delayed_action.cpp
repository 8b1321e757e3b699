/*
 * Each DelayAction overload moves its callable into shared storage and starts a routine on
 * DSystem, which waits for frames, seconds or a condition and then runs the action. The routine
 * holds the shared pointer as a parameter, so the callable lives as long as the wait. DSystem must
 * exist by then.
 */
#include "unused/game/helpers/delayed_action.h"

#include <memory>

#include "game/d_system.h"

namespace Orvale::DUtil {

namespace {

// A routine can't carry an action itself.
using Action = std::shared_ptr<std::function<void()>>;
using Condition = std::shared_ptr<std::function<bool()>>;

void RunIfAny(const Action& action) {
    // Calling an empty std::function throws, so a delay without an action simply ends.
    if (*action) (*action)();
}

engine::Routine<> RunAfterFrames(Action action, int count) {
    for (; count > 0; --count) co_await engine::NextFrame();
    RunIfAny(action);
}

engine::Routine<> RunAfter(Action action, float seconds) {
    co_await engine::Seconds(seconds);
    RunIfAny(action);
}

// The condition is asked before the first wait, then once a frame, and must be callable.
engine::Routine<> RunWhen(Action action, Condition condition) {
    while (!(*condition)()) co_await engine::NextFrame();
    RunIfAny(action);
}

Action Keep(std::function<void()> action) {
    return std::make_shared<std::function<void()>>(std::move(action));
}

}  // namespace

void DelayAction(std::function<void()> action, int frameCount) {
    DSystem::instance()->StartRoutine(RunAfterFrames(Keep(std::move(action)), frameCount));
}

void DelayAction(std::function<void()> action, float seconds) {
    DSystem::instance()->StartRoutine(RunAfter(Keep(std::move(action)), seconds));
}

void DelayAction(std::function<void()> action, std::function<bool()> condition) {
    const auto held = std::make_shared<std::function<bool()>>(std::move(condition));
    DSystem::instance()->StartRoutine(RunWhen(Keep(std::move(action)), held));
}

}  // namespace Orvale::DUtil
