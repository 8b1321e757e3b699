/*
 * Covers what happens over time: routines, timers, events, streams, tweens and values kept per
 * run. Most tests make a Game, start something, run a chosen number of seconds and compare a
 * record of what was called. Times are picked a little before or after the moment something is
 * due, so the length of a frame does not decide the result. Many cases ask what happens when an
 * owner is switched off, destroyed or changed in the middle of a call.
 */
#include "engine/core/per_run.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/test/game.h"

using engine::Component, engine::Ref, engine::Routine, engine::SceneObject, engine::Time, engine::Timer,
    engine::Tween;
using engine::test::Game;

namespace {

// Its routines write their progress into steps, so a test can read how far they came and in what
// order.
class Walker : public Component {
    DESCRIBED(Component)
public:
    std::string steps;
    bool go = false;
    std::vector<std::string> names;
    Ref<Walker> friendOfMine;

    // The name is taken by value because the routine outlives the call; a reference to a temporary
    // text would be dead after the first wait.
    Routine<> Walk(std::string name) {
        steps += name + "1 ";
        co_await engine::Seconds(0.5f);
        steps += name + "2 ";
        const int legs = co_await CountLegs();
        steps += name + std::to_string(legs) + " ";
    }
    Routine<int> CountLegs() {
        co_await engine::NextFrame();
        co_await engine::Until([this] { return go; });
        co_return 4;
    }
    Routine<> Fail() {
        // The error is thrown a frame later in the inner routine and comes out of this co_await,
        // so the line below is not reached.
        co_await FailInside();
        steps += "never";
    }
    Routine<> FailInside() {
        co_await engine::NextFrame();
        throw engine::Error("stumbled");
    }
    Routine<> WaitFor(Ref<Walker> other) {
        // Kept in a field and not captured, so that the error about a destroyed friend can name
        // Walker.friendOfMine.
        friendOfMine = other;
        co_await engine::Until([this] { return friendOfMine->go; });
    }
    Routine<> SwitchOff() {
        co_await engine::NextFrame();
        co_await engine::Until(
            [this] { return std::exchange(go, true) && (Object().SetActive(false), true); });
        steps += "never";
    }
    Routine<> Follow(engine::RoutineHandle other) {
        co_await other;
        steps += "followed";
    }
};
DESCRIBE(Walker, steps, go, names, friendOfMine, Walk)

}  // namespace

TEST(Routine, RunsToItsFirstWaitAtOnceAndGoesOnWhenDue) {
    Game game;
    const auto walker = game.Add<Walker>();
    const auto walk = walker->StartRoutine(walker->Walk("a"));
    walker->StartRoutine(walker->Follow(walk));
    // Walk has run to its first wait inside StartRoutine, before any frame. Follow is still
    // waiting for it and has written nothing.
    EXPECT_EQ(walker->steps, "a1 ");
    game.Run(0.4f);
    EXPECT_EQ(walker->steps, "a1 ");
    game.Run(0.2f);
    EXPECT_EQ(walker->steps, "a1 a2 ");
    // Lets the Until in CountLegs pass; its 4 comes back to Walk as "a4", and only when Walk has
    // ended does Follow write.
    walker->go = true;
    game.Run(0.1f);
    EXPECT_EQ(walker->steps, "a1 a2 a4 followed");
    EXPECT_FALSE(walk.IsRunning());
    // Stopping a routine that has already ended must do no harm.
    walk.Stop();
}

TEST(Routine, EndsWhenItsObjectIsSwitchedOff) {
    Game game;
    const auto walker = game.Add<Walker>();
    const auto walk = walker->StartRoutine(walker->Walk("a"));
    walker->Object().SetActive(false);
    EXPECT_FALSE(walk.IsRunning());
    // Switching the object on again does not bring the routine back, so "a2" is not written.
    walker->Object().SetActive(true);
    game.Run(1);
    EXPECT_EQ(walker->steps, "a1 ");
}

TEST(Routine, AnErrorInsideEndsItAndIsLogged) {
    Game game;
    const auto walker = game.Add<Walker>("Clumsy");
    game.ExpectError("Clumsy (Walker): stumbled");
    walker->StartRoutine(walker->Fail());
    game.Run(0.1f);
    EXPECT_EQ(walker->steps, "");
}

TEST(Routine, AConditionThatFailsEndsIt) {
    Game game;
    const auto walker = game.Add<Walker>("Lost"), other = game.Add<Walker>("Other");
    const auto wait = walker->StartRoutine(walker->WaitFor(other));
    game.Frame();
    EXPECT_TRUE(wait.IsRunning());
    // From here on the condition itself fails when it is next checked, which must end the routine
    // with a logged error.
    other->Object().DestroyNow();
    game.ExpectError("Lost (Walker): Walker.friendOfMine is absent");
    game.Frame();
    EXPECT_FALSE(wait.IsRunning());
}

TEST(Routine, AConditionMayEndIt) {
    Game game;
    const auto walker = game.Add<Walker>();
    const auto wait = walker->StartRoutine(walker->SwitchOff());
    game.Run(0.1f);
    EXPECT_FALSE(wait.IsRunning());
    EXPECT_EQ(walker->steps, "");
}

TEST(Routine, DoesNotStartOnADestroyedComponent) {
    Game game;
    const auto walker = game.Add<Walker>();
    Walker& itself = *walker;  // as its own code goes on after the call
    itself.DestroyNow();
    // The plain reference leaves it to StartRoutine to notice that the component is gone.
    EXPECT_THROW(itself.StartRoutine(itself.Walk("a")), engine::Error);
}

TEST(Clock, AtScaleZeroOnlyUnscaledThingsGoOn) {
    Game game;
    const auto object = SceneObject::Create("Object");
    int scaled = 0, real = 0;
    float height = 0;
    Timer::After(0.1f, [&] { ++scaled; });
    Timer::EveryReal(0.1f, [&] { ++real; });
    Tween::Run(*object, 0.2f, [&](float t) { height = t; }).Unscaled();
    Time::SetScale(0);
    // In 0.55 real seconds a timer of 0.1 fires five times and the unscaled tween of 0.2 reaches
    // its end, while scaled time stays at 0.
    game.Run(0.55f);
    EXPECT_EQ(scaled, 0);
    EXPECT_EQ(real, 5);
    EXPECT_EQ(height, 1);
    EXPECT_EQ(Time::Now(), 0);
    Time::SetScale(2);
    // At scale 2 these 0.1 seconds count as 0.2, enough for the scaled timer that has waited since
    // the start.
    game.Run(0.1f);
    EXPECT_EQ(scaled, 1);
    EXPECT_NEAR(Time::Now(), 0.2f, 0.04f);
}

TEST(Timer, CanBeDisposedAndEndsWithItsOwner) {
    Game game;
    const auto owner = SceneObject::Create("Owner");
    int count = 0;
    auto disposed = Timer::Every(0.1f, [&] { ++count; });
    Timer::Every(
        0.1f, [&] { count += 100; }, owner.Get());
    game.Run(0.15f);
    // One from the first timer and 100 from the second. Afterwards one is disposed and the other
    // loses its owner, so the sum must stay.
    EXPECT_EQ(count, 101);
    disposed.Dispose();
    owner->DestroyNow();
    game.Run(0.5f);
    EXPECT_EQ(count, 101);
}

TEST(Timer, ATimeThatIsNoNumberHoldsNoOtherUp) {
    Game game;
    std::string heard;
    // NaN compares false with any number, so timers kept in order of their due time could get
    // stuck behind it. It has to fire and let the next one through.
    Timer::After(std::numeric_limits<float>::quiet_NaN(), [&] { heard += "a"; });
    Timer::After(0.1f, [&] { heard += "b"; });
    game.Run(0.2f);
    EXPECT_EQ(heard, "ab");
}

TEST(Event, HandlersChangedWhileItIsRaisedCountFromTheNextTime) {
    Game game;
    engine::Event<int> event;
    std::string heard;
    int second = 0;
    event.Add([&](int) {
        heard += "a";
        // In the first round the removed handler is still heard and the new one is not. The second
        // round gives "ac"; the further "c" added during it would wait for a third.
        event.Remove(second);
        event.Add([&](int) { heard += "c"; });
    });
    second = event.Add([&](int) { heard += "b"; });
    event.Raise(1);
    EXPECT_EQ(heard, "ab");
    event.Raise(1);
    EXPECT_EQ(heard, "abac");
}

TEST(Stream, TellsItsValueAtOnceAndEachChange) {
    Game game;
    engine::Stream<int> gold(5);
    std::vector<int> seen;
    auto subscription = gold.Subscribe([&](int value) { seen.push_back(value); });
    // Setting the value it already has tells nobody, so 5 is seen once, from the subscription
    // itself.
    gold = 5;
    gold = 6;
    subscription.Dispose();
    gold = 7;
    EXPECT_EQ(seen, (std::vector{5, 6}));
}

TEST(Tween, CompleteJumpsToTheEndAndKillDoesNot) {
    Game game;
    const auto object = SceneObject::Create("Object");
    bool ended = false;
    auto tween = Tween::Move(*object, {2, 0, 0}, 1).OnEnd([&] { ended = true; });
    game.Run(0.5f);
    EXPECT_GT(object->Position().x, 0.5f);
    tween.Complete();
    EXPECT_EQ(object->Position(), engine::Vec3(2, 0, 0));
    EXPECT_TRUE(ended);

    ended = false;
    Tween::Move(*object, {4, 0, 0}, 1).OnEnd([&] { ended = true; });
    game.Run(0.1f);
    Tween::KillAllOf(*object);
    game.Run(2);
    // The killed tween had set out from 2 towards 4 and must stay near where it was, without
    // calling OnEnd.
    EXPECT_LT(object->Position().x, 3);
    EXPECT_FALSE(ended);
}

TEST(Tween, AnActionAtTheBeginningLeavesTheWayAsItWas) {
    Game game;
    const auto object = SceneObject::Create("Object");
    object->SetPosition({10, 0, 0});
    bool begun = false;
    Tween::Move(*object, {12, 0, 0}, 1).OnBegin([&] { begun = true; });
    game.Run(0.1f);
    EXPECT_TRUE(begun);
    // The way must still begin at 10; a start taken wrongly as 0 would leave the object far below
    // that.
    EXPECT_GT(object->Position().x, 10);
}

TEST(Tween, ASequencePlaysItsPartsInTurnEachRound) {
    Game game;
    const auto object = SceneObject::Create("Object");
    std::string calls;
    engine::Sequence(*object)
        .Append(Tween::MoveLocal(*object, {1, 0, 0}, 0.2f))
        .AppendCall([&] { calls += "a"; })
        .Append(Tween::MoveLocal(*object, {0, 0, 0}, 0.2f))
        .AppendCall([&] { calls += "b"; })
        .Play()
        .Loops(2);
    game.Run(0.21f);
    EXPECT_EQ(calls, "a");
    EXPECT_GT(object->LocalPosition().x, 0.8f);
    // One round lasts 0.4 seconds, the calls taking no time. Now 0.86 have passed, so both rounds
    // are over.
    game.Run(0.65f);
    EXPECT_EQ(calls, "abab");
}

TEST(Tween, ASequenceGoesBackAsItCame) {
    Game game;
    const auto object = SceneObject::Create("Object");
    engine::Sequence(*object)
        .AppendWait(0.2f)
        .Append(Tween::MoveLocal(*object, {1, 0, 0}, 0.2f))
        .Play()
        .Loops(-1, Tween::Loop::BackAndForth);
    // One way takes 0.4 seconds, the wait first and then the move. The checks fall at 0.1, 0.4,
    // 0.7, 0.9, 1.2 and 1.5; at 0.7 the move has already been undone and the wait is running
    // backwards.
    for (const auto& [seconds, x] :
         {std::pair{0.1f, 0}, {0.3f, 1}, {0.3f, 0}, {0.2f, 0}, {0.3f, 1}, {0.3f, 0}}) {
        game.Run(seconds);
        EXPECT_NEAR(object->LocalPosition().x, x, 0.1f);
    }
}

// However its times are rounded, a sequence that ends has run all that was to happen.
TEST(Tween, ACompletedSequenceLeavesNothingOut) {
    Game game;
    const auto object = SceneObject::Create("Object");
    int ends = 0;
    // Completed at once, without a frame between. The waits grow to 6.93 seconds, giving many
    // different sums to round.
    for (int i = 0; i < 100; ++i)
        engine::Sequence(*object)
            .AppendWait(0.07f * i)
            .Append(Tween::Wait(*object, 0.1f).OnEnd([&] { ++ends; }))
            .Play()
            .Complete();
    EXPECT_EQ(ends, 100);
}

TEST(Tween, LeavesWhatIsDestroyedAlone) {
    Game game;
    const auto gone = SceneObject::Create("Gone"), object = SceneObject::Create("Object");
    auto alone = Tween::Move(*gone, {1, 0, 0}, 1);
    // The sequence belongs to a living object while its part moves the destroyed one, so the part
    // has to notice by itself.
    auto part = engine::Sequence(*object).Append(Tween::Move(*gone, {1, 0, 0}, 1)).Play();
    game.Run(0.1f);
    gone->Destroy();
    game.Run(0.1f);
    alone.Complete();
    part.Complete();
    Tween::CompleteAll();
}

TEST(PerRun, EachRunStartsWithFreshValues) {
    // Static, so it outlives both games. Without a fresh value the second run would find 4.
    static engine::PerRun<int> count(3);
    for (int run = 0; run < 2; ++run) {
        Game game;
        EXPECT_EQ(*count, 3);
        *count += 1;
    }
}
