#include "core/lazy_thread.h"

#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/per_run.h"

namespace Orvale {

DESCRIBE(LazyThread)

namespace {

// No PerRun, as any thread may come at any time; what is left at a run's end goes with EndOfRun.
struct ActionQueue {
    std::mutex lock;
    std::vector<LazyThread::Action> actions;
    std::atomic<bool> isEmpty = true;  // lets a physics step pass without the lock

    std::vector<LazyThread::Action> TakeAll() {
        const std::lock_guard guard(lock);
        isEmpty = true;
        return std::exchange(actions, {});
    }
} queue;

struct EndOfRun {
    ~EndOfRun() { queue.TakeAll(); }
};

struct Executer {
    engine::Ref<LazyThread> instance;
    EndOfRun end;
};
engine::PerRun<Executer> executer;

}  // namespace

void LazyThread::InitMainThreadExecuter() {
    if (!executer->instance)
        executer->instance = engine::SceneObject::Create("MainThreadExecuter")->Add<LazyThread>();
}

void LazyThread::ExecuteInPhysicsStep(Action action) {
    if (!action) throw engine::Error("the argument \"action\" is missing");
    const std::lock_guard guard(queue.lock);
    queue.actions.push_back(std::move(action));
    queue.isEmpty = false;
}

void LazyThread::OnCreate() { Object().Persist(); }

void LazyThread::OnDisable() {
    if (executer->instance == this) executer->instance = nullptr;
}

void LazyThread::OnPhysicsStep() {
    if (queue.isEmpty) return;
    for (const Action& action : queue.TakeAll()) action();
}

}  // namespace Orvale
