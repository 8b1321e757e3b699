// A fast screen shows more frames of the same fight.
#include "engine/core/frame_loop.h"
#include "tests/support/gun_battle.h"

namespace {

using Orvale::test::GunBattle;

// On average, while the mouse goes to and fro.
struct Swing {
    float lag = 0, crosshair = 0, spread = 0;
};

Swing SwingTheGun(GunBattle& game, int rate, float pixelsASecond) {
    constexpr float kTurnsBack = 0.25f, kSeconds = 3;
    game.Run(2);  // it has come to rest
    Orvale::GunController& gun = game.Gun();
    const float frame = 1.0f / static_cast<float>(rate);
    Swing all;
    for (float age = 0; age < kSeconds; age += frame) {
        const float way = engine::ToInt(age / kTurnsBack) % 2 ? -1.0f : 1.0f;
        game.Player().TurnWithMouse({way * pixelsASecond * frame, 0});
        engine::FrameLoop::Step(frame);
        all.lag += Angle(gun.Object().LocalTurn(), {}) * frame / kSeconds;
        all.crosshair += gun.currentCrosshairValue * frame / kSeconds;
        all.spread += gun.curRadius * frame / kSeconds;
    }
    return all;
}

TEST(FastScreens, LetTheGunSwingAndSpreadAsOnOthers) {
    GunBattle game;
    game.Equip(0, "AK47");
    game.Begin();
    for (const float speed : {500.0f, 1000.0f, 3000.0f}) {
        const Swing usual = SwingTheGun(game, 60, speed);
        EXPECT_EQ(usual.spread > 0, speed > 600);
        for (const int rate : {75, 144, 240}) {
            SCOPED_TRACE(testing::Message() << rate << " Hz, " << speed << " pixels a second");
            const Swing fast = SwingTheGun(game, rate, speed);
            EXPECT_NEAR(fast.lag, usual.lag, 0.1f * usual.lag);
            EXPECT_NEAR(fast.crosshair, usual.crosshair, 0.1f * usual.crosshair);
            EXPECT_NEAR(fast.spread, usual.spread, 0.1f * usual.spread);
        }
    }
}

// Frames go on without time while another window has the mouse.
TEST(FastScreens, LetTheGunRestWhileTheGameIsLeft) {
    GunBattle game;
    game.Equip(0, "AK47");
    game.Begin();
    engine::FrameLoop::Step(0);
    EXPECT_EQ(game.Player().CurrentRotVelocity, engine::Vec2());
}

}  // namespace
