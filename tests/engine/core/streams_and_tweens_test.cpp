/*
 * Tries streams and tweens where a handler interferes with the very thing that called it:
 * destroying the stream, setting it again, completing or killing the tween. The remaining tests
 * measure positions and easing at chosen moments.
 */
#include "engine/core/event.h"
#include "engine/core/tween.h"
#include "engine/test/game.h"

namespace {

using engine::SceneObject, engine::Stream, engine::Tween, engine::Vec3;
using engine::test::Game;
using Heard = std::vector<int>;

// Holds the list by reference, so the list must live as long as values are told.
auto Into(Heard& heard) {
    return [&heard](int value) { heard.push_back(value); };
}

TEST(Stream, OutlivesAHandlerThatDestroysIt) {
    Game game;
    auto stream =
        std::make_unique<Stream<std::string>>("a text that is too long to lie in the string itself");
    std::string heard;
    stream->Subscribe([&](const std::string& text) {
        // Destroys the stream while it is telling its value. The text is too long to lie inside
        // the string object, so the next handler would read freed memory if the stream kept the
        // only copy.
        if (text.starts_with("another")) stream.reset();
    });
    stream->Subscribe([&](const std::string& text) { heard = text; });
    stream->Set("another text that is too long for that");
    EXPECT_EQ(heard, "another text that is too long for that");
}

TEST(Stream, TellsWhatAHandlerSetsAfterTheValueBefore) {
    Game game;
    Stream<int> stream;
    Heard heard;
    stream.Subscribe([&](int value) {
        // Sets 2 while 1 is being told. The second handler must still hear 1 before 2, or it would
        // end up with the older value.
        if (value == 1) stream = 2;
    });
    stream.Subscribe(Into(heard));
    stream = 1;
    EXPECT_EQ(heard, (Heard{0, 1, 2}));
}

TEST(Stream, TakesOnlyTheValueOfAnother) {
    Game game;
    Stream<int> a(1), b(2);
    Heard heard;
    a.Subscribe(Into(heard));
    // Copies the value 2 and makes no link, so the later 3 is not heard.
    a = b;
    b = 3;
    EXPECT_EQ(heard, (Heard{1, 2}));
}

TEST(Tween, CanBeCompletedByItsOwnUpdate) {
    Game game;
    const auto object = SceneObject::Create("Object");
    Heard ends;
    Tween tween = Tween::Move(*object, {4, 0, 0}, 1);
    // Complete is called from inside the update; both end handlers must run, in the order they
    // were added and once each.
    tween.OnUpdate([&] { tween.Complete(); }).OnEnd([&] { ends.push_back(1); }).OnEnd([&] {
        ends.push_back(2);
    });
    game.Run(0.1f);
    EXPECT_EQ(object->Position().x, 4);
    EXPECT_EQ(ends, (Heard{1, 2}));
}

TEST(Tween, ASequenceThatIsKilledByACallRunsNoFurtherOne) {
    Game game;
    const auto object = SceneObject::Create("Object");
    // Declared ahead of the sequence, so that the call can reach the tween it is part of.
    Tween whole;
    whole = engine::Sequence(*object).AppendCall([&] { whole.Kill(); }).AppendCall([] { FAIL(); }).Play();
    whole.OnEnd([] { FAIL(); });
    game.Run(0.1f);
    EXPECT_FALSE(whole.IsRunning());
}

TEST(Tween, ChangesItsSpeedWhileItRuns) {
    Game game;
    const auto object = SceneObject::Create("Object");
    Tween tween = Tween::Move(*object, {10, 0, 0}, 10).Ease(engine::Ease::Linear);
    game.Run(1);
    tween.Speed(3);
    // One second at speed 1 and one at speed 3 make 4 of the 10.
    game.Run(1);
    EXPECT_NEAR(object->Position().x, 4, 0.1f);
}

TEST(Tween, JumpsLandAndSwingsLeaveNoTrace) {
    Game game;
    const auto jumper = SceneObject::Create("Jumper"), swung = SceneObject::Create("Swung");
    // Two jumps in 2 seconds take one second each, so at 0.5 the first is at its full height of 3.
    Tween::Jump(*jumper, {4, 0, 0}, 3, 2, 2);
    Tween::Punch(*swung, Tween::Of::Scale, {1, 1, 1}, 1, 2);
    Tween::Shake(*swung, Tween::Of::Position, {1, 1, 0}, 1);
    game.Run(0.5f);
    EXPECT_NEAR(jumper->Position().y, 3, 0.05f);
    EXPECT_NEAR(swung->LocalScale().x, 2, 0.05f);
    EXPECT_NE(swung->Position(), Vec3());
    game.Run(2);
    EXPECT_EQ(jumper->Position(), Vec3(4, 0, 0));
    EXPECT_EQ(swung->LocalScale(), Vec3::One());
    EXPECT_EQ(swung->Position(), Vec3());
}

TEST(Ease, FlashesGoThereAndBack) {
    using engine::Ease, engine::Flashed;
    EXPECT_EQ(Flashed(Ease::Flash, 0.25f, 4), 1);
    EXPECT_EQ(Flashed(Ease::InFlash, 1, 4), 0);
    // An odd number of flashes ends at the top, an even one back at 0.
    EXPECT_EQ(Flashed(Ease::OutFlash, 1, 3, 1), 1);
    // With the last argument at 1 the later flash is weaker than the first.
    EXPECT_LT(Flashed(Ease::Flash, 0.75f, 4, 1), Flashed(Ease::Flash, 0.25f, 4, 1));
}

}  // namespace
