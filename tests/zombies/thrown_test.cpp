#include <gtest/gtest.h>

#include "tests/support/arena.h"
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
    EXPECT_GT(Distance(enemy->Object().Position(), game.Player().Position()), 7);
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
