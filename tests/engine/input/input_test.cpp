#include "engine/input/input.h"
#include "engine/input/clicks.h"
#include "engine/input/mouse_aim.h"

#include "engine/core/time.h"
#include "engine/test/game.h"

using engine::Input, engine::MouseAim;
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

TEST(Input, ClicksGoOnAtOnePlaceUntilTheyRestAlsoWhileNobodyHearsThem) {
    Game game;
    const struct {
        float after, x;
        bool isBlocked;
        char widget;
        bool areOnOne;
    } clicks[] = {{0, 300, false, 'a', true},     {0.9f, 310, false, 'a', true},
                  {0.2f, 320, true, 'b', true},   {0.9f, 320, false, 'b', false},
                  {0.9f, 320, false, 'a', false}, {0.1f, 400, false, 'b', true},
                  {1.1f, 400, false, 'a', true}};
    for (const auto& [after, x, isBlocked, widget, areOnOne] : clicks) {
        game.Run(after);
        if (isBlocked) Input::Block(0.1f);
        Input::Press(0, {x, 300});
        game.Frame();
        Input::Release(0);
        game.Frame();
        if (!isBlocked) engine::Clicks::NoteWidget(widget == 'a' ? "a" : "b");
        EXPECT_EQ(engine::Clicks::Last().areOnOneWidget, areOnOne) << x << widget;
    }
}

namespace {

const engine::Touch* AimingFinger() {
    for (const engine::Touch& touch : Input::Touches())
        if (touch.finger == MouseAim::kFinger) return &touch;
    return nullptr;
}

}  // namespace

TEST(Input, AMouseThatAimsMovesAFingerWithoutEnd) {
    Game game;
    const engine::Vec2 place{320, 360};
    MouseAim::SetPlace(place);
    MouseAim::Move({10, 0});
    game.Frame();
    EXPECT_FALSE(AimingFinger());  // the window doesn't hold the mouse yet
    MouseAim::SetOn(true);

    float way = 0;
    for (int i = 0; i < 100; ++i) {
        MouseAim::Move({40, 0});
        MouseAim::Move({60, 0});
        game.Frame();
        ASSERT_TRUE(AimingFinger());
        EXPECT_EQ(AimingFinger()->Began(), i == 0);
        EXPECT_EQ(AimingFinger()->start, place);
        EXPECT_LT(AimingFinger()->position.x, 640);
        way += AimingFinger()->moved.x;
    }
    EXPECT_NEAR(way, 3000, 1);

    MouseAim::SetPlace(place * 0.5f);
    MouseAim::Move({100, 0});
    game.Frame();
    EXPECT_TRUE(AimingFinger()->Ended());
    EXPECT_NEAR(AimingFinger()->moved.x, 30, 0.01f);  // also on its last way none is lost
    MouseAim::Move({1, 0});
    game.Frame();
    EXPECT_TRUE(AimingFinger()->Began());
    game.Run(0.5f);
    EXPECT_FALSE(AimingFinger());
    MouseAim::SetPlace(place, true);
    MouseAim::Move({100, 0});
    game.Frame();
    EXPECT_FALSE(AimingFinger());
}

TEST(Input, WhatTheMouseHeldIsLetGoWhenItIsCaughtOrFreed) {
    Game game;
    MouseAim::SetPlace(engine::Vec2{320, 360});
    Input::Press(0, {1, 1});
    game.Frame();
    MouseAim::SetOn(true);
    EXPECT_EQ(NextPhase(game), "ended");
    Input::PressKey(MouseAim::kLeftButton);
    MouseAim::Move({10, 0});
    game.Frame();
    MouseAim::SetOn(false);
    EXPECT_FALSE(Input::KeyHeld(MouseAim::kLeftButton));
    game.Frame();
    EXPECT_TRUE(AimingFinger()->Ended());
}
