/*
 * Moves the player between stand points and checks his view, his pauses, and that no walk outlives
 * its battle. The fixture begins a battle in its constructor; a test then hands movement records
 * to the player, waits for isMoving to rise in Begin and to fall in Arrive. Points and planned
 * walks are edited in the shared tables. The last test runs the movement routines alone, without a
 * battle.
 */
#include "battle/gameplay.h"
#include "config/tables/battles/config_player_moving.h"
#include "config/tables/battles/config_player_position.h"
#include "engine/render/camera.h"
#include "tests/places/place_battle.h"
#include "tests/support/battles.h"

namespace Orvale::test {
namespace {

using engine::Vec3;

class Walk : public testing::Test {
protected:
    Walk() { game.Begin(); }

    // Returns the live row for the scene now loaded, so a write to it moves the point for the
    // player too.
    static ConfigPlayerPositionRecord& Point(int index) {
        return *ConfigManager::instance()->configPlayerPos()->GetConfigBySceneId(
            engine::Index(DSystem::instance()->curSceneID), index);
    }
    static Vec3 EyeAt(int index) { return {Point(index).PosX, Point(index).PosY, Point(index).PosZ}; }
    // The player gets the record's address, so the record must live until the walk is over.
    void Begin(PlayerMovingRecord& record) {
        game.Player().MoveToNewPosition({&record});
        // Without this wait Arrive could see isMoving still false and return before the first
        // step.
        game.RunUntil([&] { return game.Player().isMoving; }, "the walk", 1);
    }
    void Arrive() {
        game.RunUntil([&] { return !game.Player().isMoving; }, "its end", 10);
    }

    PlaceBattle game{kCity};
    PlayerMovingRecord on{.PlayerPos = 1, .Speed = 2, .rotateSpeed = 4, .isMoveForward = true};
};

TEST_F(Walk, BackwardsKeepsTheViewAndEndsWithThePointsLimits) {
    Begin(on);
    Arrive();
    // isMoveForward is not set here, unlike in `on`, which makes this the backwards walk.
    PlayerMovingRecord back{.PlayerPos = 0, .Speed = 2, .rotateSpeed = 4};
    Begin(back);
    game.Run(0.5f);
    PlayerController& player = game.Player();
    // On the way the view may turn over a range of 120 degrees; after arrival the limits must be
    // those of the point.
    EXPECT_FLOAT_EQ(player.maximumX - player.minimumX, 120);
    // The angle is taken against the direction of travel, so more than 120 means that he looks
    // away from where he goes.
    EXPECT_GT(Angle(player.GetViewMainPlayer().Forward(), EyeAt(0) - EyeAt(1)), 120);
    Arrive();
    EXPECT_LT(Distance(player.Position(), EyeAt(0)), 0.2f);
    EXPECT_EQ(player.minimumX, Point(0).RotateMinX);
    EXPECT_FALSE(player.Object().Parent());
}

TEST_F(Walk, ThatCouldNeverEndIsSkipped) {
    PlayerMovingRecord still{.PlayerPos = 2};
    // Lifts the point to a height that no way leads to; both records must then be dropped with an
    // error each, instead of leaving isMoving set.
    Point(1).PosY = 50;
    game.ExpectError("no way to stand point 1");
    game.ExpectError("no way to stand point 2");
    game.Player().MoveToNewPosition({&on, &still});
    game.Run(0.5f);
    EXPECT_FALSE(game.Player().isMoving);
    GiveUp(game);
}

TEST_F(Walk, ADelayedOneGoesOnToItsPlaceOnTheRoute) {
    Begin(on);
    Arrive();
    PlayerController& player = game.Player();
    std::vector<ePlayerState> told;
    player.OnPlayerMovingState.Add([&](ePlayerState state) { told.push_back(state); });
    // The fields are set directly to resume in the middle of a route. With a delay of 0.5 he must
    // still stand after 0.4 seconds and be able to go by 0.6.
    player._tmpMoveRecord = &on, player._targetOnRoute = EyeAt(0), player._delayStartMove = 0.5f;
    game.Run(0.4f);
    EXPECT_FALSE(player.isMoving);
    game.Run(0.2f);
    Arrive();
    EXPECT_EQ(told, std::vector{ePlayerState::Move});
    // The number is that of the record's point, although the target on the route was the eye of
    // point 0.
    EXPECT_EQ(player.PlayerMovePos, Point(1).PlayerPosId);
    EXPECT_LT(Distance(player.Position(), EyeAt(0)), 0.2f);
}

TEST_F(Walk, APauseThatHeAsksForOnTheWayOpensWhenHeStands) {
    const auto isPaused = [] { return DSystem::instance()->gameCurState == GameState::GAME_STATE_IGM; };
    Begin(on);
    // He asks twice on one walk, and later only one pause may open.
    game.Play("back\nwait 0.2 seconds\nback\nwait 0.2 seconds");
    EXPECT_FALSE(isPaused());
    game.RunUntil(isPaused, "the pause", 10);
    EXPECT_FALSE(game.Player().isMoving);
    game.Play("tap Resume\nwait 1 seconds");
    EXPECT_FALSE(isPaused()) << "once is enough";

    PlayerMovingRecord back{.PlayerPos = 0, .Speed = 2, .rotateSpeed = 4};
    Begin(back);
    game.Play("back");
    // The win comes while the request still waits for the end of the walk, so that request must be
    // dropped.
    Gameplay::instance()->DoWin();
    game.Run(5);
    EXPECT_FALSE(isPaused()) << "the battle was over first";
}

// Given up just before it, and won in its middle.
TEST_F(Walk, DoesNotReachIntoTheNextBattle) {
    for (const bool isWon : {false, true}) {
        if (isWon) {
            Begin(on);
            Gameplay::instance()->DoWin();
            LeaveResult(game);
        } else {
            // Two walks are queued and the battle is given up before a frame has passed, so
            // neither has begun.
            game.Player().MoveToNewPosition({&on, &on});
            GiveUp(game);
        }
        game.Begin();
        game.Run(2);
        EXPECT_FALSE(game.Player().isMoving);
        EXPECT_LT(Distance(game.Player().Position(), EyeAt(0)), 0.01f);
    }
}

TEST_F(Walk, ThatIsPlannedForLaterEndsWithTheBattle) {
    // The fixture's battle is already running, so it is ended first and the plan is in the table
    // before the next one starts.
    GiveUp(game);
    PlayerMovingRecord& planned = **ConfigManager::instance()->configPlayerMoving()->begin();
    planned.missionId = game.kMission, planned.Wave = 1, planned.PlayerPos = 1, planned.time = 12;
    game.Begin();
    GiveUp(game);
    // Takes the plan out of the table again, so a walk in the last battle could only be left over
    // from the one before.
    planned.missionId = 0;
    game.Begin();
    // Runs past the planned time of 12, when such a leftover would have moved him.
    game.Run(15);
    EXPECT_LT(Distance(game.Player().Position(), EyeAt(0)), 0.01f);
}

TEST(Glides, EndExactlyAtTheirPose) {
    engine::test::Game game;
    // The camera only serves as a component that can run routines, and as the object of the
    // combined one.
    const auto runner = game.Add<engine::Camera>();
    const auto turn = engine::Rotation::Euler(0, 90, 0);
    const auto moved = engine::SceneObject::Create("Moved"), turned = engine::SceneObject::Create("Turned");
    runner->StartRoutine(PlayerController::MoveObject(moved, {}, Vec3::Up(), 1));
    runner->StartRoutine(PlayerController::RotateObject(turned, {}, turn, 1));
    runner->StartRoutine(
        PlayerController::MoveAndRotateObject(runner->Object(), {}, Vec3::Up(), {}, turn, 1));
    game.Run(0.5f);
    EXPECT_NEAR(moved->Position().y, 0.5f, 0.03f);
    game.Run(0.6f);
    // After 1.1 seconds the routines of one second are over. The comparison is exact, so a last
    // step that stops just short would fail.
    EXPECT_TRUE(moved->Position() == Vec3::Up() && runner->Position() == Vec3::Up());
    EXPECT_TRUE(turned->Turn() == turn && runner->Turn() == turn);
}

}  // namespace
}  // namespace Orvale::test
