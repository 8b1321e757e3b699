/*
 * Tests small building blocks independent of each other: a state machine, a cooldown, a heap, an
 * object pool and a queue for work from other threads. Where the order of callbacks matters, they
 * append marks to a trace string that is compared as a whole. Tests that expect a logged error or
 * need physics steps create a Game first.
 */
#include <thread>

#include "core/d_heap.h"
#include "core/lazy_thread.h"
#include "core/object_pool.h"
#include "core/state_machine.h"
#include "engine/test/game.h"
#include "unused/core/cooldown.h"

using engine::test::Game;
using Orvale::Cooldown, Orvale::DHeap, Orvale::LazyThread, Orvale::ObjectPool, Orvale::StateMachine;

namespace {

// Writes a letter for the state and a sign for the phase: "+" on entering, "." on update, "-" on
// leaving, and "!" for OnStateChanged. The signs are picked by the numeric value of Phase, so
// reordering that enum changes the traces. The handlers hold this, so the object must stay where
// it is.
struct TracedMachine {
    enum State { Walk, Rest };

    StateMachine machine;
    std::string trace;

    TracedMachine() {
        for (const State state : {Walk, Rest}) machine.RegisterState(state, Tracer("WR"[state]));
        machine.OnStateChanged.Add([this](StateMachine&) { trace += "! "; });
    }
    StateMachine::Handler Tracer(char name) {
        return [this, name](StateMachine&, StateMachine::Phase phase) {
            trace += {name, "+.-"[static_cast<int>(phase)], ' '};
        };
    }
};

}  // namespace

TEST(StateMachine, TellsTheOldStateThenTheNewOneThenEverybody) {
    TracedMachine traced;
    StateMachine& machine = traced.machine;
    machine.Update(0.5f);
    EXPECT_EQ(machine.deltaTime(), 0.5f);
    EXPECT_EQ(machine.cur_state(), -1);

    machine.SwitchState(TracedMachine::Walk);
    // Switching to the current state does nothing: the trace has a single "W+ !".
    machine.SwitchState(TracedMachine::Walk);
    machine.Update(0.1f);
    machine.SwitchState(TracedMachine::Rest);
    EXPECT_EQ(machine.prev_state(), TracedMachine::Walk);
    // -1 means no state: Rest is left and listeners are told, but nothing is entered, and the next
    // Update is silent.
    machine.SwitchState(-1);
    machine.Update(0.1f);
    machine.SwitchState(7);  // without a handler
    EXPECT_EQ(traced.trace, "W+ ! W. W- R+ ! R- ! ! ");
}

TEST(StateMachine, AHandlerMaySwitchAndReplaceItself) {
    TracedMachine traced;
    traced.machine.RegisterState(
        TracedMachine::Walk,
        [&](StateMachine& machine, StateMachine::Phase phase) {
            if (phase != StateMachine::Phase::Exit) return;
            machine.RegisterState(TracedMachine::Walk, traced.Tracer('w'), true);
            // The inner switch completes first, giving "R+ !" without a second exit from Walk. The
            // outer one then leaves Rest for -1, which is why prev_state is Rest.
            machine.SwitchState(TracedMachine::Rest);
        },
        true);
    traced.machine.SwitchState(TracedMachine::Walk);
    traced.machine.SwitchState(-1);
    EXPECT_EQ(traced.machine.prev_state(), TracedMachine::Rest);
    traced.machine.SwitchState(TracedMachine::Walk);
    EXPECT_EQ(traced.trace, "! R+ ! R- ! w+ ! ");
}

TEST(StateMachine, RefusesASecondHandler) {
    Game game;
    game.ExpectError("State 0 was registed!!!!");
    TracedMachine traced;
    // Without the final true, the second handler is reported as an error and the first stays,
    // hence "W" and not "x".
    traced.machine.RegisterState(TracedMachine::Walk, traced.Tracer('x'));
    traced.machine.SwitchState(TracedMachine::Walk);
    EXPECT_EQ(traced.trace, "W+ ! ");
}

TEST(Cooldown, IsNeitherCoolingNorFinishedAtItsEnd) {
    Cooldown cooldown(2);
    cooldown.Update(1);
    EXPECT_EQ(cooldown.remain(), 1);
    EXPECT_EQ(cooldown.progress(), 0.5f);
    EXPECT_TRUE(cooldown);
    // End uses up the time but leaves finishing to the next Update, which also keeps remain at 0
    // instead of -0.1.
    cooldown.End();
    EXPECT_FALSE(cooldown.isCooling() || cooldown.isFinished());
    cooldown.Update(0.1f);
    EXPECT_TRUE(cooldown.isFinished());
    EXPECT_EQ(cooldown.remain(), 0);
    EXPECT_EQ(cooldown.progress(), 1);
}

TEST(DHeap, GivesTheHighestPriorityFirst) {
    DHeap<std::string> heap;
    for (const auto& [item, priority] : {std::pair("a", 5), {"b", 9}, {"c", 9}, {"d", 1}, {"e", 9}})
        heap.Add(item, priority);
    std::string order;
    for (int priority, last = 9; heap.Count(); last = priority) {
        order += heap.Pop(priority);
        EXPECT_LE(priority, last);
    }
    // Equal priorities don't come out in the order they were added: "e" precedes "c". This pins
    // the heap's present order for ties.
    EXPECT_EQ(order, "becad");
    EXPECT_THROW(heap.Pop(), engine::Error);
}

TEST(ObjectPool, HandsOutWhatWasGivenBackLast) {
    std::string trace;
    int next = 0;
    ObjectPool<int> pool(
        4, [&](const std::string&) { return ++next; },
        [&](int element, const std::string& name) { trace += name + std::to_string(element) + " "; },
        [&](int element) { trace += "-" + std::to_string(element) + " "; }, "bees");
    const int first = pool.Get(), second = pool.Get();
    // The second release of the same element is ignored, so "-2" appears once; otherwise two later
    // Gets could hand out one element twice.
    for (const int element : {first, second, second}) pool.Release(element);
    EXPECT_EQ(pool.Get(), second);
    EXPECT_EQ(pool.CountAll(), 2);
    EXPECT_EQ(trace, "bees1 bees2 -1 -2 bees2 ");
    EXPECT_THROW(ObjectPool<int>(1, nullptr), engine::Error);
}

TEST(LazyThread, RunsInTheNextPhysicsStepWhatOtherThreadsAskFor) {
    Game game;
    LazyThread::InitMainThreadExecuter();
    LazyThread::InitMainThreadExecuter();
    EXPECT_EQ(engine::FindAll<LazyThread>().size(), 1u);

    std::string trace;
    std::thread([&] {
        LazyThread::ExecuteInPhysicsStep([&] {
            trace += "A";
            // Asked for while the queue is being run, so it waits for the following step: "ABC"
            // first, "D" after.
            LazyThread::ExecuteInPhysicsStep([&] { trace += "D"; });
        });
        for (const char name : {'B', 'C'})
            LazyThread::ExecuteInPhysicsStep([&trace, name] { trace += name; });
    }).join();
    EXPECT_EQ(trace, "");
    game.Run(0.03f);
    EXPECT_EQ(trace, "ABC");
    game.Run(0.02f);
    EXPECT_EQ(trace, "ABCD");
}

TEST(LazyThread, AFailureTakesTheRestOfItsStepWithIt) {
    Game game;
    LazyThread::InitMainThreadExecuter();
    int runs = 0;
    LazyThread::ExecuteInPhysicsStep([] { throw engine::Error("the wire is cut"); });
    LazyThread::ExecuteInPhysicsStep([&] { ++runs; });
    game.ExpectError("the wire is cut");
    // Long enough for further steps, so the count of 0 shows that the second task was dropped, not
    // postponed.
    game.Run(0.1f);
    EXPECT_EQ(runs, 0);
}
