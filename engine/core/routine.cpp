#include "engine/core/routine.h"

#include <algorithm>

#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/component.h"

// One list holds all running routines in the order of their start. Each frame resumes those that are due.
namespace engine {

namespace detail {

// A started routine, together with the routines that it awaits. These form a stack: the root is at the
// bottom, and the routine at the top is the one that runs or waits.
class RoutineRun {
    static constexpr double kRoundingError = 1e-6;  // seconds; clocks that add up many frames are inexact

public:
    RoutineRun(Component& owner, Routine<> routine) : owner(owner), root(std::move(routine)) {
        stack.push_back(root.handle);
        root.handle.promise().run = this;
    }

    bool IsRunning() const { return !stack.empty() && !stopped; }
    bool IsOwnedBy(const Component& component) const { return owner == &component; }

    void Stop() {
        stopped = true;
        if (!resuming) End();
    }

    void WaitFor(const Wait& next) {
        wait = next;
        const bool isReal = next.kind == Wait::Kind::RealSeconds;
        const double now = isReal ? Time::ExactUnscaledNow() : Time::ExactNow();
        due = now + next.seconds;
        waitsSinceFrame = Time::Frame();
    }
    void WaitFor(RoutineHandle other) {
        awaited = std::move(other);
        wait = NextFrame();
        waitsSinceFrame = Time::Frame();
    }
    void Enter(std::coroutine_handle<> inner, PromiseBase& promise) {
        promise.run = this;
        stack.push_back(inner);
    }

    bool IsDue() {
        if (awaited.IsRunning()) return false;
        switch (wait.kind) {
            case Wait::Kind::None:
                return true;
            case Wait::Kind::NextFrame:
                return Time::Frame() > waitsSinceFrame;
            case Wait::Kind::Seconds:
                return Time::Frame() > waitsSinceFrame && Time::ExactNow() >= due - kRoundingError;
            case Wait::Kind::RealSeconds:
                return Time::Frame() > waitsSinceFrame && Time::ExactUnscaledNow() >= due - kRoundingError;
            case Wait::Kind::Condition:
                return ConditionHolds();
            case Wait::Kind::EndOfFrame:
                return false;  // ResumeAtEndOfFrame resumes these
        }
        return false;
    }
    bool WaitsForEndOfFrame() const { return wait.kind == Wait::Kind::EndOfFrame; }

    // Runs the routine until it waits or ends. Only this loop resumes coroutines. If those on the stack
    // resumed each other, the calls would get ever deeper.
    void Resume() {
        resuming = true;
        wait = Wait::For(Wait::Kind::None);
        // Contain logs an error that the routine raises, and returns false.
        const bool succeeded = Contain(owner.Get(), [this] {
            while (!stopped && !stack.empty() && wait.kind == Wait::Kind::None) {
                const std::coroutine_handle<> top = stack.back();
                top.resume();
                if (stopped || !top.done()) continue;  // the routine waits, perhaps for an inner routine
                stack.pop_back();
            }
            // An error of an inner routine reaches the root through Routine::Awaiter.
            if (stack.empty() && root.handle.promise().error)
                std::rethrow_exception(root.handle.promise().error);
        });
        resuming = false;
        if (!succeeded || stopped) End();
    }

private:
    // If the condition throws an error, the routine is stopped. The condition may also have called Stop
    // itself.
    bool ConditionHolds() {
        bool holds = false;
        const bool succeeded = Contain(owner.Get(), [&] { holds = wait.Holds(); });
        if (!succeeded) Stop();
        return holds && !stopped;
    }

    void End() {
        stopped = true;
        stack.clear();
        // Destroys the coroutine. `root` is emptied first, because destructors in it may call Stop again.
        const Routine<> ending = std::move(root);
    }

    Ref<Component> owner;
    Routine<> root;
    std::vector<std::coroutine_handle<>> stack;
    Wait wait;                         // what the top of the stack waits for
    RoutineHandle awaited;             // another run, if this one waits for its end
    double due = 0;                    // when a wait for seconds ends, by Time::ExactNow or ExactUnscaledNow
    std::int64_t waitsSinceFrame = 0;  // the frame in which the wait began
    bool resuming = false;             // whether Resume is running, which then ends a stopped run itself
    bool stopped = false;
};

void PromiseBase::WaitAwaiter::await_suspend(std::coroutine_handle<>) { run->WaitFor(wait); }
void PromiseBase::HandleAwaiter::await_suspend(std::coroutine_handle<>) { run->WaitFor(other); }
void RunNested(RoutineRun* run, std::coroutine_handle<> inner, PromiseBase& promise) {
    run->Enter(inner, promise);
}

}  // namespace detail

namespace {

PerRun<std::vector<std::shared_ptr<detail::RoutineRun>>> runs;

template <class Condition>
void ResumeIf(Condition condition) {
    // A resumed routine may start others, which go to the end of the list. They have already run to their
    // first wait, so this loop leaves them out.
    const std::size_t count = runs->size();
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<detail::RoutineRun> run = (*runs)[i];
        if (run->IsRunning() && condition(*run)) run->Resume();
    }
    std::erase_if(*runs, [](const auto& run) { return !run->IsRunning(); });
}

}  // namespace

bool RoutineHandle::IsRunning() const {
    const auto running = run.lock();
    return running && running->IsRunning();
}

void RoutineHandle::Stop() const {
    if (const auto running = run.lock()) running->Stop();
}

RoutineHandle Routines::Start(Component& owner, Routine<> routine) {
    const auto run = std::make_shared<detail::RoutineRun>(owner, std::move(routine));
    runs->push_back(run);
    run->Resume();
    return RoutineHandle(run);
}

void Routines::StopAllOf(const Component& owner) {
    for (std::size_t i = 0; i < runs->size(); ++i) {
        const auto run = (*runs)[i];
        if (run->IsOwnedBy(owner)) run->Stop();
    }
}

void Routines::ResumeDue() {
    ResumeIf([](detail::RoutineRun& run) { return run.IsDue(); });
}

void Routines::ResumeAtEndOfFrame() {
    ResumeIf([](const detail::RoutineRun& run) { return run.WaitsForEndOfFrame(); });
}

}  // namespace engine
