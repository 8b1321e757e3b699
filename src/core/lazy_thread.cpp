#include "core/lazy_thread.h"

#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/per_run.h"

namespace Orvale {

DESCRIBE(LazyThread)

namespace {

// This is no PerRun (a value that each run of the game creates anew), because other threads may add actions
// before a run begins and after it has ended. EndOfRun drops the actions that have not run by the end.
struct ActionQueue {
    std::mutex lock;
    std::vector<LazyThread::Action> actions;
    std::atomic<bool> isEmpty = true;  // so that a physics step without actions doesn't need the lock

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
    EndOfRun end;  // only here for its destructor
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
