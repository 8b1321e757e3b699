/*
 * Feeds made-up finger positions to the touch handler and checks the drags and turning directions
 * it reports. Each test sets the input, then calls Frame, which runs one game frame, lets the
 * handler read the input and returns what the callback collected.
 */
#include "guns/touch_handler.h"

#include "engine/input/screen.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"

using engine::Input, engine::Vec2;

namespace {

// On a screen that doesn't tell its size: 72 dots to the inch, 28.3 to the centimetre.
class TouchHandlerTest : public testing::Test {
protected:
    struct Report {
        Vec2 drag;
        bool counterClockwise;
    };

    TouchHandlerTest() { engine::Screen::SetSize({1000, 500}); }

    // The game frame must come before HandleInput, so that the handler sees the input just set.
    // The list stays in reports until the next call, so tests can read it there too.
    std::vector<Report> Frame() {
        reports.clear();
        game.Frame();
        handler.HandleInput();
        return reports;
    }

    engine::test::Game game;
    // Belongs to the system inside game, so game has to be declared first.
    DataNetworkTransfer::UserData& user = *game.Add<Orvale::DSystem>()->userData;
    std::vector<Report> reports;
    Orvale::TouchHandler handler{[this](Vec2 drag, bool turn) { reports.push_back({drag, turn}); }};
};

TEST_F(TouchHandlerTest, SmallMovesMeanNothing) {
    Input::Press(1, {700, 200});
    EXPECT_TRUE(Frame().empty());
    Input::Move(1, {705, 200});
    EXPECT_TRUE(Frame().empty());
    // The drag counts from where the finger came down, so the report says 6 and not the last step
    // of 1. Five dots are still too few.
    Input::Move(1, {706, 200});
    ASSERT_EQ(Frame().size(), 1u);
    EXPECT_EQ(reports[0].drag, Vec2(6, 0));
    EXPECT_FALSE(reports[0].counterClockwise);
}

TEST_F(TouchHandlerTest, KnowsWhichWayRoundTheFingerGoes) {
    for (const float direction : {1.0f, -1.0f}) {
        Input::Press(1, {700, 200});
        Frame();
        // Forty steps of 0.3 make almost two full turns around the starting point.
        for (int step = 0; step < 40; ++step) {
            const float angle = direction * static_cast<float>(step) * 0.3f;
            Input::Move(1, {700 + 30 * std::cos(angle), 200 + 30 * std::sin(angle)});
            ASSERT_EQ(Frame().size(), 1u);
            // The first two steps give too little of the curve to tell a direction.
            if (step > 1) {
                EXPECT_EQ(reports[0].counterClockwise, direction > 0) << step;
            }
        }
        Input::Release(1);
        Frame();
        Frame();
    }
}

TEST_F(TouchHandlerTest, TheMiddleFollowsTheFinger) {
    Input::Press(1, {700, 200});
    Frame();
    Input::Move(1, {800, 200});
    Frame();
    // The first frame reports the long move and pulls the middle along behind the finger. With the
    // finger at rest, 0.3 cm remain, about 8.5 dots.
    EXPECT_NEAR(Frame()[0].drag.x, 0.3f * 72 / 2.54f, 0.01f);
}

TEST_F(TouchHandlerTest, OnlyTheHalfOfThePlayersHandCounts) {
    for (const bool rightHand : {true, false}) {
        user.isControlRightHand = rightHand;
        for (const float x : {100.0f, 900.0f}) {
            Input::Press(1, {x, 200});
            Frame();
            Input::Move(1, {x, 230});
            // The screen is 1000 wide, so 100 lies in the left half and 900 in the right. A move
            // of 30 is long enough to be reported wherever it counts.
            EXPECT_EQ(!Frame().empty(), rightHand == (x > 500)) << rightHand << x;
            Input::Release(1);
            Frame();
            Frame();
        }
    }
}

TEST_F(TouchHandlerTest, FollowsOneFingerUntilItLeaves) {
    Input::Press(1, {700, 200});
    Frame();
    Input::Press(2, {800, 400});
    Frame();
    Input::Move(2, {800, 450});
    EXPECT_TRUE(Frame().empty());
    Input::Move(1, {720, 200});
    EXPECT_EQ(Frame().size(), 1u);
    Input::Release(1);
    Frame();
    // Finger 2 is still down here, yet the handler takes up the newly pressed one.
    Input::Press(3, {600, 100});
    Frame();
    Input::Move(3, {600, 120});
    ASSERT_EQ(Frame().size(), 1u);
    EXPECT_EQ(reports[0].drag, Vec2(0, 20));
}

}  // namespace
