#include "engine/host/caught_mouse.h"

#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/render/window.h"
#include "engine/test/game.h"

using engine::CaughtMouse, engine::MouseAim, engine::WindowEvent;

namespace {

class CaughtMouseTest : public testing::Test {
protected:
    CaughtMouseTest() {
        MouseAim::SetPlace(engine::Vec2{1, 1});
        Does({Kind::Focus});
    }
    using Kind = WindowEvent::Kind;
    // True when the game doesn't hear of it.
    bool Does(const WindowEvent& event) {
        Update();
        const bool isTaken = mouse.Takes(event);
        Update();
        return isTaken;
    }
    void Update() {
        mouse.Update(true, [](bool) { return true; });
    }

    engine::test::Game game;
    CaughtMouse mouse;
};

TEST_F(CaughtMouseTest, EscapeFreesItUntilAClickThatDoesNothingElse) {
    EXPECT_TRUE(MouseAim::IsOn());
    EXPECT_FALSE(Does({Kind::KeyDown, 0, {}, "Escape"}));
    EXPECT_FALSE(MouseAim::IsOn());
    EXPECT_FALSE(Does({Kind::PointerMove}));
    EXPECT_FALSE(MouseAim::IsOn());
    EXPECT_TRUE(Does({Kind::PointerDown}));
    EXPECT_TRUE(MouseAim::IsOn());
}

TEST_F(CaughtMouseTest, AfterAPauseItAimsByItself) {
    Does({Kind::KeyDown, 0, {}, "Escape"});
    MouseAim::SetPlace({});
    EXPECT_FALSE(Does({Kind::PointerDown}));
    EXPECT_FALSE(MouseAim::IsOn());
    MouseAim::SetPlace(engine::Vec2{1, 1});
    Does({Kind::PointerUp});
    EXPECT_TRUE(MouseAim::IsOn());
}

TEST_F(CaughtMouseTest, AFingerFreesItUntilItMoves) {
    EXPECT_FALSE(Does({Kind::PointerDown, 1}));
    EXPECT_FALSE(MouseAim::IsOn());
    Does({Kind::PointerMove, 1});
    EXPECT_FALSE(MouseAim::IsOn());
    Does({Kind::PointerMove, 0, {50, 50}});  // the pointer appears there
    EXPECT_FALSE(MouseAim::IsOn());
    Does({Kind::PointerMove, 0, {60, 50}});
    EXPECT_TRUE(MouseAim::IsOn());
}

TEST_F(CaughtMouseTest, AnotherWindowFreesIt) {
    Does({Kind::Blur});
    EXPECT_FALSE(MouseAim::IsOn());
    Does({Kind::Focus});
    EXPECT_TRUE(MouseAim::IsOn());
}

TEST_F(CaughtMouseTest, WhereItCantBeHeldItStaysAFinger) {
    CaughtMouse refused;
    refused.Takes({Kind::Focus});
    MouseAim::SetOn(false);
    refused.Update(true, [](bool) { return false; });
    EXPECT_FALSE(MouseAim::IsOn());
}

}  // namespace
