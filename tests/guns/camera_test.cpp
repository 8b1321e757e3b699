/*
 * Checks how the player's camera is moved by shakes, by a shifted view and by the drift of the
 * last shot, and that shakes and shifts leave it where it was. The tests step a small game with
 * one camera and compare its position with the resting place it started from.
 */
#include "engine/render/camera.h"

#include "engine/test/game.h"
#include "player/camera_controller.h"
#include "unused/player/camera_move_last_shot.h"

namespace Orvale {
namespace {

using engine::Curve, engine::Vec3;

class PlayersCamera : public testing::Test {
protected:
    void Shake(float duration, bool loop) {
        // Strength and curves are fixed, so the tests vary only the duration and the loop.
        controller.StartShakeCamera(20, 0.2f, duration, Curve::Constant(1), Curve::Constant(1), loop);
    }
    // Measures after every frame, so a swing that has already returned still counts.
    float FarthestWithin(int frames) {
        float farthest = 0;
        for (int frame = 0; frame < frames; ++frame) {
            game.Frame();
            farthest = std::max(farthest, Distance(camera->Position(), kRest));
        }
        return farthest;
    }

    static constexpr Vec3 kRest{0, 2, 0};
    engine::test::Game game;
    engine::Ref<engine::Camera> camera =
        game.FromJson(R"({"at": [0, 2, 0], "Camera": {}})")->Get<engine::Camera>();
    CameraController controller{*camera, *camera};
};

TEST_F(PlayersCamera, AShakeStaysNearAndGivesItsOffsetBack) {
    // A duration of 0 starts no shake, even when it is meant to loop.
    Shake(0, true);
    EXPECT_FALSE(controller.IsShaking());
    Shake(1, false);
    Shake(1, true);  // one at a time
    // 70 frames outlast the one-second shake. Had the looping one taken its place, the camera
    // would still be moving in the frame checked last.
    const float farthest = FarthestWithin(70);
    EXPECT_GT(farthest, 0.01f);
    EXPECT_LT(farthest, 0.15f);
    EXPECT_LT(FarthestWithin(1), 1e-4f);

    controller.StartShakeCameraV2(Curve::Constant(1), Vec3::One(), Vec3::One() * 5, 20, 0.1f, true);
    game.Run(2);
    EXPECT_GT(FarthestWithin(10), 0.01f);
    // This shake loops and is still going after two seconds, so only the stop ends it. Position
    // and turn must both come back.
    controller.StopShaking();
    EXPECT_LT(FarthestWithin(1), 1e-4f);
    EXPECT_LT(Angle(camera->Turn(), {}), 0.1f);
}

TEST_F(PlayersCamera, NothingShakesWhoWaitsForHisReturn) {
    // An inactive camera object must refuse the shake altogether.
    camera->Object().SetActive(false);
    Shake(1, false);
    EXPECT_FALSE(controller.IsShaking());
}

TEST_F(PlayersCamera, AShiftedViewSnapsBack) {
    const float usual = camera->FieldOfView();
    // 0.125 of the 20 degrees gives 2.5, while the position has already covered half of its way.
    // With 0 as the first argument, both return in a single call.
    controller.UpdateFovShift(1, usual + 20, {0, 2, 1}, 0.125f);
    EXPECT_FLOAT_EQ(camera->FieldOfView(), usual + 2.5f);
    EXPECT_EQ(camera->Position(), Vec3(0, 2, 0.5f));
    controller.UpdateFovShift(0, usual + 20, {0, 2, 1}, 5);
    EXPECT_FLOAT_EQ(camera->FieldOfView(), usual);
    EXPECT_EQ(camera->Position(), kRest);
}

TEST_F(PlayersCamera, DriftsToAndFroUntilTheBulletHits) {
    CameraMoveLastShot& drift = *camera->Object().Add<CameraMoveLastShot>();
    drift.SetupRange({-1, 2, 0}, {1, 2, 0});
    drift.SetupSpeed({2, 0, 0}, {8, 0, 0});
    drift.StartMoving();
    game.Run(0.8f);
    EXPECT_GT(camera->Position().x, 1);
    game.Run(1.5f);
    EXPECT_LT(camera->Position().x, -0.8f);
    EXPECT_LT(FarthestWithin(600), 1.5f);

    drift.FollowZombie();
    const Vec3 kept = camera->Position();
    game.Run(0.1f);
    // Following does not move the camera by itself: it holds still while frames pass, until the
    // update is called directly.
    EXPECT_EQ(camera->Position(), kept);
    drift.UpdateMovingFollowZombie();
    EXPECT_NE(camera->Position(), kept);
}

}  // namespace
}  // namespace Orvale
