// What the view does under a mouse that aims, as a player would see it from one picture to the next.
#include <cstdio>

#include "engine/core/frame_loop.h"
#include "engine/input/mouse_aim.h"
#include "engine/render/camera.h"
#include "tests/support/gun_battle.h"

namespace Orvale {
namespace {

using engine::DeltaAngle, engine::MouseAim, engine::Vec2, engine::Vec3;

class MouseBattle : public test::GunBattle {
public:
    explicit MouseBattle(const std::string& gun = "AK47") {
        Equip(0, gun);
        Begin();
        MouseAim::SetOn(true);
        Frame();
    }

    static Vec3 View() { return Player().mainCamera->Object().Angles(); }
    static float Yaw() { return Player().Object().Angles().y; }
    // Degrees to the right in the next picture.
    static float TurnedIn(float seconds, Vec2 moved) {
        const float before = Yaw();
        MouseAim::Move(moved);
        engine::FrameLoop::Step(seconds);
        return DeltaAngle(before, Yaw());
    }
    // How far the picture moves under the crosshair, in parts of its height.
    float PictureMoved() {
        const float view = Player().mainCamera->FieldOfView();
        return TurnedIn(1 / 60.0f, {20, 0}) / std::tan(view / 2 / engine::kDegreesPerRadian);
    }
};

TEST(MouseView, TheNextPictureShowsAllOfATurn) {
    MouseBattle game;
    for (const int rate : {30, 60, 144}) {
        for (const float way : {400.0f, -400.0f}) {
            const float next = MouseBattle::TurnedIn(1.0f / static_cast<float>(rate), {way, 0});
            const float before = MouseBattle::Yaw();
            game.Run(1);
            EXPECT_NEAR(std::abs(next), 24, 0.1f) << rate;
            EXPECT_NEAR(DeltaAngle(before, MouseBattle::Yaw()), 0, 0.1f) << rate;
        }
    }
}

TEST(MouseView, ThePictureIsAsFastBehindAnySights) {
    for (const char* gun : {"McMilanCS5", "M4A1", "AK47"}) {
        MouseBattle game(gun);
        const float usual = game.PictureMoved();
        game.Hud().ADSBtnOnClick();
        game.Run(0.5f);
        ASSERT_TRUE(game.Player().isAds);
        EXPECT_NEAR(game.PictureMoved() / usual, 1, 0.02f) << gun;
    }
}

TEST(MouseView, AFlickEndsAtTheEndOfWhatHeMaySee) {
    MouseBattle game;
    const PlayerController& player = game.Player();
    ASSERT_LT(player.maximumX - player.minimumX, 360);
    for (const int way : {1, -1, 1}) {
        MouseBattle::TurnedIn(1 / 60.0f, Vec2{5000, 5000} * static_cast<float>(way));
        EXPECT_NEAR(DeltaAngle(MouseBattle::Yaw(), way > 0 ? player.maximumX : player.minimumX), 0, 0.1f);
        EXPECT_NEAR(DeltaAngle(-player.Object().Angles().x, way > 0 ? player.maximumY : player.minimumY), 0,
                    0.1f);
    }
}

TEST(MouseView, NobodyLooksOverHisOwnHead) {
    MouseBattle game;
    DSystem::instance()->curSceneID = SceneID::RailRoad;  // where no place limits how far up he sees
    const float yaw = MouseBattle::Yaw();
    for (int frame = 0; frame < 60; ++frame) MouseBattle::TurnedIn(1 / 60.0f, {0, 100});
    EXPECT_NEAR(-DeltaAngle(0, game.Player().Object().Angles().x), 89, 0.1f);
    EXPECT_NEAR(DeltaAngle(yaw, MouseBattle::Yaw()), 0, 0.5f);
}

// A button turns him round while his hand moves on, and a walk narrows what he may see.
TEST(MouseView, WhatTurnsHimBesidesTheHandGoesOnSmoothly) {
    MouseBattle game;
    PlayerController& player = game.Player();
    const float middle = player.PlayerRotationDefaltY;
    player.minimumX = -360, player.maximumX = 360;
    player.SetPlayerRotation(engine::Rotation::Euler(0, middle + 150, 0));
    float hand = 0;
    for (int frame = 0; frame < 60; ++frame) {
        MouseBattle::TurnedIn(1 / 60.0f, {10, 0});
        hand += 0.6f;
    }
    EXPECT_NEAR(DeltaAngle(middle + 150 + hand, MouseBattle::Yaw()), 0, 0.5f);

    player.minimumX = middle + 60, player.maximumX = middle + 120;
    const float next = MouseBattle::TurnedIn(1 / 60.0f, {-10, 0});
    EXPECT_LT(std::abs(next), 25) << "it leaps";
    game.Run(1);
    EXPECT_NEAR(DeltaAngle(player.maximumX, MouseBattle::Yaw()), 0, 0.5f);
}

}  // namespace
}  // namespace Orvale
