#include <gtest/gtest.h>

#include "core/is_one_of.h"
#include "player/auto_aim_manager.h"
#include "tests/support/arena.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale::test {
namespace {

constexpr int kSpitter = 6;

engine::Ref<OBThrowByZombie> NextInTheAir(Arena& game) {
    game.RunUntil([] { return !OBThrowByZombie::CurActivated().empty(); }, "a throw", 20);
    return OBThrowByZombie::CurActivated().front();
}

TEST(Thrown, SpitHurtsFromAfar) {
    Arena game({kSpitter});
    const auto enemy = game.Enter(kSpitter, 12);
    for (int spit = 0; spit < 5; ++spit) {  // more than he has
        game.Player().SetCurHP(game.Player().maxHP());
        NextInTheAir(game);
        game.RunUntil([] { return OBThrowByZombie::CurActivated().empty(); }, "its arrival", 5);
        EXPECT_LT(game.Player().CurrentHpRate(), 1);
    }
    EXPECT_GT(Distance(enemy->Object().Position(), game.Player().Position()), 5.5);
}

TEST(Thrown, WhatIsShotDownHurtsNobody) {
    Arena game({kSpitter});
    game.Enter(kSpitter, 12);
    const auto spit = NextInTheAir(game);
    spit->SlowMotion(0);
    game.Frame();
    game.AimAt(spit->obThrow->Position());
    game.Shoot();
    EXPECT_TRUE(spit->isDead);
    EXPECT_TRUE(OBThrowByZombie::CurActivated().empty());
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

TEST(Thrown, AGunThatAimsByItselfLocksOnInMidAir) {
    Arena game({kSpitter}, "AC12");
    game.Enter(kSpitter, 12);
    const auto spit = NextInTheAir(game);
    game.Run(0.2f);
    spit->SlowMotion(0);
    game.AimAt(spit->obThrow->Position());
    game.Run(0.4f);
    EXPECT_TRUE(IsOneOf(spit->Object().GetBelow<FastCollider>(), game.Player().autoAimManager->listTarget));
}

TEST(Thrown, DiesOnceHoweverManyPelletsHitAndThenDoesNoHarm) {
    Arena game({kSpitter});
    game.Enter(kSpitter, 12);
    const auto spit = NextInTheAir(game);
    int told = 0;
    spit->OnDead.Add([&](auto&) { ++told; });
    for (int pellet = 0; pellet < 3; ++pellet)
        spit->Behit({}, spit->health, DamageType::Normal, nullptr, false);
    spit->ReachPlayer();
    game.Run(0.2f);
    EXPECT_EQ(told, 2);  // each death is told twice
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

TEST(Thrown, TheWormsAndTheInfernosFlyUnderAMarker) {
    for (const int row : {112, 177}) {
        Arena game({row});
        game.Enter(row, 12);
        for (int again = 0; again < 2; ++again) {
            const auto thrown = NextInTheAir(game);
            EXPECT_TRUE(thrown->Object().GetBelow<WeakpointUI>()) << row;
            game.RunUntil([&] { return thrown->isDead; }, "its arrival", 5);
            EXPECT_FALSE(thrown->Object().GetBelow<WeakpointUI>(true)) << row;
        }
    }
}

TEST(Thrown, NothingStaysInTheAirWhenItsThrowerIsGone) {
    Arena game({kSpitter});
    const auto enemy = game.Enter(kSpitter, 12);
    NextInTheAir(game);
    game.Hit(*enemy, ZombiePart::BodyUpper, 1e9);
    game.WaitUntilGone(*enemy);
    EXPECT_TRUE(OBThrowByZombie::CurActivated().empty());
}

}  // namespace
}  // namespace Orvale::test
