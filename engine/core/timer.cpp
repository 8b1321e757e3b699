#include "engine/core/timer.h"

#include <algorithm>
#include <map>

#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace engine {

namespace {

constexpr float kShortestPeriod = 0.001f;

struct Pending {
    Timer::Action action;
    Ref<const Referable> owner;
    bool hadOwner, real, repeats;
    float period;
    std::int64_t madeInFrame;
};

// By due time, then by the order in which they were set up; one queue for each clock.
struct Queues {
    std::multimap<double, std::pair<int, Pending>> scaled, real;
    int nextId = 1;
};
PerRun<Queues> queues;

Subscription Add(Pending pending) {
    auto& queue = pending.real ? queues->real : queues->scaled;
    const double due = (pending.real ? Time::ExactUnscaledNow() : Time::ExactNow()) + pending.period;
    const int id = queues->nextId++;
    const bool real = pending.real;
    queue.emplace(due, std::pair(id, std::move(pending)));
    return Subscription([id, real] {
        if (!queues.Exists()) return;
        std::erase_if(real ? queues->real : queues->scaled,
                      [id](const auto& entry) { return entry.second.first == id; });
    });
}

void RunDueOf(std::multimap<double, std::pair<int, Pending>>& queue, double now) {
    while (!queue.empty() && queue.begin()->first <= now + 1e-6) {
        // The next one that was not set up in this very frame.
        auto next = queue.begin();
        while (next != queue.end() && next->first <= now + 1e-6 &&
               next->second.second.madeInFrame == Time::Frame())
            ++next;
        if (next == queue.end() || next->first > now + 1e-6) return;

        auto node = queue.extract(next);
        Pending& pending = node.mapped().second;
        if (pending.hadOwner && !pending.owner) continue;
        const Timer::Action action = pending.action;
        const Ref<const Referable> owner = pending.owner;
        if (pending.repeats) {  // back before the action, which may dispose it
            node.key() += pending.period;
            if (pending.period == 0) pending.madeInFrame = Time::Frame();
            queue.insert(std::move(node));
        }
        Contain(owner.Get(), action);
    }
}

Pending Make(Timer::Action action, const Referable* owner, bool real, bool repeats, float period) {
    period = std::max(0.0f, period);  // in this order it is 0 for not-a-number, too
    if (repeats && period > 0 && period < kShortestPeriod)
        throw Error("a timer can't repeat more often than every millisecond; 0 is once a frame");
    return {std::move(action), owner, owner != nullptr, real, repeats, period, Time::Frame()};
}

}  // namespace

Subscription Timer::After(float seconds, Action action, const Referable* owner) {
    return Add(Make(std::move(action), owner, false, false, seconds));
}
Subscription Timer::Every(float seconds, Action action, const Referable* owner) {
    return Add(Make(std::move(action), owner, false, true, seconds));
}
Subscription Timer::AfterReal(float seconds, Action action, const Referable* owner) {
    return Add(Make(std::move(action), owner, true, false, seconds));
}
Subscription Timer::EveryReal(float seconds, Action action, const Referable* owner) {
    return Add(Make(std::move(action), owner, true, true, seconds));
}
Subscription Timer::EveryFrame(Action action, const Referable* owner) {
    return Add(Make(std::move(action), owner, true, true, 0));
}

void Timer::RunDue() {
    RunDueOf(queues->scaled, Time::ExactNow());
    RunDueOf(queues->real, Time::ExactUnscaledNow());
}

}  // namespace engine
