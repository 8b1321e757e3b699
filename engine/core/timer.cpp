#include "engine/core/timer.h"

#include <algorithm>
#include <map>

#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace engine {

namespace {

constexpr float kShortestPeriod = 0.001f;  // seconds
constexpr double kTimerRounding = 1e-6;    // seconds; clocks that add up many frames are inexact

enum class TimerClock { Scaled, Real };  // Time::Now or Time::UnscaledNow (not Time::RealNow)
enum class TimerRuns { Once, Repeatedly };

struct Pending {
    Timer::Action action;
    Ref<const Referable> owner;
    bool hadOwner;  // tells a timer whose owner was destroyed from a timer without an owner
    TimerClock clock;
    TimerRuns runs;
    float period;  // seconds until the action runs, and between its repetitions
    std::int64_t madeInFrame;
    int id = 0;
};

// The keys are the times at which the actions are due. Actions for the same time stay in the order in which
// they were added.
using TimerQueue = std::multimap<double, Pending>;

struct Queues {
    TimerQueue scaled, real;  // the waiting actions of each clock
    int nextId = 1;

    TimerQueue& Of(TimerClock clock) { return clock == TimerClock::Real ? real : scaled; }
};
PerRun<Queues> queues;

Subscription Add(Pending pending) {
    const TimerClock clock = pending.clock;
    const double now = clock == TimerClock::Real ? Time::ExactUnscaledNow() : Time::ExactNow();
    const double due = now + pending.period;
    const int id = queues->nextId;
    ++queues->nextId;
    pending.id = id;
    queues->Of(clock).emplace(due, std::move(pending));
    return Subscription([id, clock] {  // runs when Dispose is called
        if (!queues.Exists()) return;  // the run has ended
        std::erase_if(queues->Of(clock), [id](const auto& entry) { return entry.second.id == id; });
    });
}

void RunDueOf(TimerQueue& queue, double now) {
    const auto isDue = [&](TimerQueue::iterator entry) {
        return entry != queue.end() && entry->first <= now + kTimerRounding;
    };
    while (true) {
        // A timer never runs in the frame in which it was made, even if it is due at once.
        auto next = queue.begin();
        while (isDue(next) && next->second.madeInFrame == Time::Frame()) ++next;
        if (!isDue(next)) return;

        auto node = queue.extract(next);
        Pending& pending = node.mapped();
        if (pending.hadOwner && !pending.owner) continue;
        const Timer::Action action = pending.action;
        const Ref<const Referable> owner = pending.owner;
        if (pending.runs == TimerRuns::Repeatedly) {
            // The timer goes back into the queue before its action runs, so that the action can dispose it.
            node.key() += pending.period;
            // Without a period, the timer would be due again at once. So it counts as made in this frame.
            if (pending.period == 0) pending.madeInFrame = Time::Frame();
            queue.insert(std::move(node));
        }
        Contain(owner.Get(), action);  // runs the action, and logs its errors
    }
}

Pending Make(TimerClock clock, TimerRuns runs, float period, Timer::Action action, const Referable* owner) {
    period = std::max(0.0f, period);  // with the arguments in this order, "not a number" becomes 0, too
    if (runs == TimerRuns::Repeatedly && period > 0 && period < kShortestPeriod)
        throw Error("a timer can't repeat more often than every millisecond; 0 is once a frame");
    return {std::move(action), owner, owner != nullptr, clock, runs, period, Time::Frame()};
}

}  // namespace

Subscription Timer::After(float seconds, Action action, const Referable* owner) {
    return Add(Make(TimerClock::Scaled, TimerRuns::Once, seconds, std::move(action), owner));
}
Subscription Timer::Every(float seconds, Action action, const Referable* owner) {
    return Add(Make(TimerClock::Scaled, TimerRuns::Repeatedly, seconds, std::move(action), owner));
}
Subscription Timer::AfterReal(float seconds, Action action, const Referable* owner) {
    return Add(Make(TimerClock::Real, TimerRuns::Once, seconds, std::move(action), owner));
}
Subscription Timer::EveryReal(float seconds, Action action, const Referable* owner) {
    return Add(Make(TimerClock::Real, TimerRuns::Repeatedly, seconds, std::move(action), owner));
}
Subscription Timer::EveryFrame(Action action, const Referable* owner) {
    constexpr float kEachFrame = 0;
    return Add(Make(TimerClock::Real, TimerRuns::Repeatedly, kEachFrame, std::move(action), owner));
}

void Timer::RunDue() {
    RunDueOf(queues->scaled, Time::ExactNow());
    RunDueOf(queues->real, Time::ExactUnscaledNow());
}

}  // namespace engine
