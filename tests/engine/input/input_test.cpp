#include "engine/input/input.h"

#include "engine/core/time.h"
#include "engine/test/game.h"

using engine::Input;
using engine::test::Game;

namespace {

// What each frame sees of finger 0.
std::string NextPhase(Game& game) {
    game.Frame();
    for (const engine::Touch& touch : Input::Touches())
        if (touch.finger == 0) return touch.Began() ? "began" : touch.Ended() ? "ended" : "held";
    return "none";
}

}  // namespace

TEST(Input, EveryPressHasItsEdges) {
    Game game;
    Input::Press(0, {1, 1});  // two taps between two frames
    Input::Release(0);
    Input::Press(0, {5, 5});
    Input::Move(0, {9, 9});
    EXPECT_EQ(NextPhase(game), "began");
    EXPECT_EQ(NextPhase(game), "ended");
    EXPECT_EQ(NextPhase(game), "began");
    EXPECT_EQ(Input::Touches()[0].start, (engine::Vec2{5, 5}));
    EXPECT_EQ(Input::Touches()[0].position, (engine::Vec2{9, 9}));
    EXPECT_EQ(NextPhase(game), "held");
    Input::Release(0);
    EXPECT_EQ(NextPhase(game), "ended");
    EXPECT_EQ(NextPhase(game), "none");
}

TEST(Input, KeysArePressedForOneFrame) {
    Game game;
    Input::PressKey("Escape");
    game.Frame();
    EXPECT_TRUE(Input::BackPressed());
    game.Frame();
    EXPECT_FALSE(Input::BackPressed());
    EXPECT_TRUE(Input::KeyHeld("Escape"));
    Input::ReleaseKey("Escape");
    EXPECT_FALSE(Input::KeyHeld("Escape"));
}

TEST(Input, CanBeBlockedForATime) {
    Game game;
    Input::Press(0, {1, 1});
    game.Frame();
    Input::Block(0.5f);
    EXPECT_EQ(NextPhase(game), "ended");
    engine::Time::SetScale(0);  // the time is real
    Input::Press(1, {1, 1});
    Input::PressKey("Escape");
    game.Frame();
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_FALSE(Input::BackPressed());
    game.Run(0.5f);
    Input::PressKey("Escape");
    game.Frame();
    EXPECT_TRUE(Input::BackPressed());
}
