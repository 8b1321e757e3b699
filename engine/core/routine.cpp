#include "engine/core/routine.h"

#include <algorithm>

#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/component.h"

// All running routines stand in one list, in the order of their start, and are looked at once a frame.
// Nested routines are a stack inside their run and are resumed in a loop, never from one another.
namespace engine {

namespace detail {

class RoutineRun {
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
        const bool real = next.kind == Wait::Kind::RealSeconds;
        due = (real ? Time::ExactUnscaledNow() : Time::ExactNow()) + next.seconds;
        madeInFrame = Time::Frame();
    }
    void WaitFor(RoutineHandle other) {
        awaited = std::move(other);
        wait = NextFrame();
        madeInFrame = Time::Frame();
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
                return Time::Frame() > madeInFrame;
            case Wait::Kind::Seconds:
                return Time::Frame() > madeInFrame && Time::ExactNow() >= due - 1e-6;
            case Wait::Kind::RealSeconds:
                return Time::Frame() > madeInFrame && Time::ExactUnscaledNow() >= due - 1e-6;
            case Wait::Kind::Condition:
                return ConditionHolds();
            case Wait::Kind::EndOfFrame:
                return false;
        }
        return false;
    }
    bool WaitsForEndOfFrame() const { return wait.kind == Wait::Kind::EndOfFrame; }

    void Resume() {
        resuming = true;
        wait = Wait::For(Wait::Kind::None);
        const bool fine = Contain(owner.Get(), [this] {
            while (!stopped && !stack.empty() && wait.kind == Wait::Kind::None) {
                const std::coroutine_handle<> top = stack.back();
                top.resume();
                if (stopped || !top.done()) continue;
                stack.pop_back();
            }
            if (stack.empty() && root.handle.promise().error)
                std::rethrow_exception(root.handle.promise().error);
        });
        resuming = false;
        if (!fine || stopped) End();
    }

private:
    // One that fails ends the routine, and one that holds may have ended it, too.
    bool ConditionHolds() {
        bool holds = false;
        if (!Contain(owner.Get(), [&] { holds = wait.Holds(); })) Stop();
        return holds && !stopped;
    }

    void End() {
        stopped = true;
        stack.clear();
        const Routine<> last = std::move(root);
    }

    Ref<Component> owner;
    Routine<> root;
    std::vector<std::coroutine_handle<>> stack;
    Wait wait;
    RoutineHandle awaited;
    double due = 0;
    std::int64_t madeInFrame = 0;
    bool resuming = false, stopped = false;
};

void PromiseBase::WaitAwaiter::await_suspend(std::coroutine_handle<>) { run->WaitFor(wait); }
void PromiseBase::HandleAwaiter::await_suspend(std::coroutine_handle<>) { run->WaitFor(other); }
void RunNested(RoutineRun* run, std::coroutine_handle<> inner, PromiseBase& promise) {
    run->Enter(inner, promise);
}

}  // namespace detail

namespace {

PerRun<std::vector<std::shared_ptr<detail::RoutineRun>>> runs;

template <class Pick>
void ResumeThose(Pick pick) {
    // By index: a routine may start others, which have already run to their first wait.
    const std::size_t count = runs->size();
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<detail::RoutineRun> run = (*runs)[i];
        if (run->IsRunning() && pick(*run)) run->Resume();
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
    ResumeThose([](detail::RoutineRun& run) { return run.IsDue(); });
}

void Routines::ResumeAtEndOfFrame() {
    ResumeThose([](const detail::RoutineRun& run) { return run.WaitsForEndOfFrame(); });
}

}  // namespace engine
