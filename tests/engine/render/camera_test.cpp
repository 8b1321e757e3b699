/*
 * Checks how a camera turns places in the world into points of the screen and back, which camera
 * counts as the main one, and that frames pass without a window. The tests share a fixture with a
 * screen of 1000 by 500 pixels and one untagged camera. Screen points count from the lower left
 * corner, and their third number is the depth ahead of the camera, negative behind it.
 */
#include "engine/render/camera.h"

#include "engine/input/screen.h"
#include "engine/render/gl.h"
#include "engine/render/render_texture.h"
#include "engine/test/game.h"

using engine::Camera, engine::Distance, engine::Ref, engine::RenderTexture, engine::Screen, engine::Vec2,
    engine::Vec3;

namespace {

class CameraTest : public testing::Test {
protected:
    CameraTest() {
        Screen::SetSize({1000, 500});
        camera = game.Add<Camera>("Eye");
        // The tangent of half this angle is 1, so at depth 4 the view reaches 4 units up, which
        // fill 250 pixels: {4, 4, 4} lands at 500 + 250 and 250 + 250.
        camera->SetFieldOfView(90);
    }
    engine::test::Game game;
    Ref<Camera> camera;
};

TEST_F(CameraTest, PointsOfTheWorldAndTheScreenAreTheSame) {
    EXPECT_LT(Distance(camera->ToScreen({0, 0, 4}), {500, 250, 4}), 1e-3f);
    EXPECT_LT(Distance(camera->ToScreen({4, 4, 4}), {750, 500, 4}), 1e-3f);  // 45 degrees up: the upper edge
    EXPECT_LT(camera->ToScreen({0, 0, -4}).z, 0);

    camera->Object().SetPlace({3, 2, 1}, engine::Rotation::Euler(20, 130, 10));
    camera->SetViewport({0.5f, 0, 0.5f, 1});
    const Vec3 point{5, 1, -3};
    const Vec3 seen = camera->ToScreen(point);
    EXPECT_LT(Distance(camera->ToWorld(seen), point), 1e-3f);
    EXPECT_LT(Distance(camera->DirectionAt(seen.XY()), (point - camera->Position()).Normalized()), 1e-4f);
}

TEST_F(CameraTest, OneThatDrawsIntoAPictureCountsInItsPixels) {
    camera->SetTarget(RenderTexture::Make(200, 100));
    EXPECT_LT(Distance(camera->ToScreen({0, 0, 4}), {100, 50, 4}), 1e-3f);
}

TEST_F(CameraTest, TheMainOneIsActive) {
    // The tag wins over an untagged camera, a disabled camera does not count, and with none left
    // the result is empty.
    const Ref<Camera> other = game.Add<Camera>("Other");
    EXPECT_EQ(Camera::Main(), camera);
    other->Object().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), other);
    other->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), camera);
    camera->SetEnabled(false);
    EXPECT_FALSE(Camera::Main());
}

TEST_F(CameraTest, NothingIsDrawnWithoutAWindow) {
    game.Run(0.1f);
    EXPECT_EQ(engine::gl::Context(), 0);
}

}  // namespace
