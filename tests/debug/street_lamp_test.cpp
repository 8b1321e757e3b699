#include "debug/samples/street_lamp.h"

#include "engine/test/game.h"

using Orvale::StreetLamp;

// A whole game without a screen. Any error that it logs and the test did not expect fails the test.
TEST(StreetLamp, GoesDarkWhenItsHealthIsGone) {
    engine::test::Game game;
    auto lamp = game.Spawn<StreetLamp>("Prefab/Street/StreetLamp");

    lamp->OnHit(29);
    game.Run(1.0f);
    EXPECT_TRUE(lamp->IsLit());

    lamp->OnHit(1);
    game.Run(1.0f);
    EXPECT_FALSE(lamp->Find<engine::Light>("Head/Bulb")->IsOn());
    EXPECT_EQ(game.CountActive("Prefab/Effect/Sparks"), 1);
}

TEST(StreetLamp, WithoutItsBulbIsNamedAndStillGoesOut) {
    engine::test::Game game;
    auto lamp = game.Spawn<StreetLamp>("Prefab/Street/StreetLamp");
    lamp->Find("Head/Bulb")->DestroyNow();

    game.ExpectError("StreetLamp.bulb is absent");
    lamp->OnHit(30);
    game.Run(1.0f);
    EXPECT_EQ(game.CountActive("Prefab/Effect/Sparks"), 1);
}
