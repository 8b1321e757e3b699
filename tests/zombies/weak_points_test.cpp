#include "zombies/body/weak_points.h"

#include <gtest/gtest.h>

#include "tests/support/arena.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale::test {
namespace {

using enum ZombiePart;

TEST(WeakPoints, EachBreaksOnceAndTheLastTellsSo) {
    Arena game;
    WeakPointsV2 points(*game.Enter(1), {}, 1);
    int broken = 0, allBroken = 0;
    points.WeakpointBreakHandler.Add([&](ZombiePart) { ++broken; });
    points.AllWeakpointBreakHandler.Add([&] { ++allBroken; });
    points.SetWeakPointsV2(10, false, {Head, LeftArmUpper});

    points.RecordDmg(BodyUpper, 50);
    points.RecordDmg(Head, 6);
    EXPECT_EQ(broken, 0);
    points.RecordDmg(Head, 6);
    points.RecordDmg(Head, 6);
    EXPECT_EQ(broken, 1);
    EXPECT_EQ(allBroken, 0);
    points.ForceBreak(LeftArmUpper);
    EXPECT_EQ(allBroken, 1);
}

TEST(AreaDamage, HurtsThoseWithinItsRadius) {
    Arena game({1, 7});
    const auto newer = game.Enter(1, 10), classic = game.Enter(7, 10, 1.5f), far = game.Enter(1, 18);
    EXPECT_EQ(ZombieUtils::DoDmgToZbInSphereRadius({.origin = newer->bodyPart->Position(), .radius = 3, .player = &game.Player(), .dmg = 5}), 2);
    game.Frame();
    EXPECT_LT(newer->CurTotalHP(), newer->TotalHP());
    EXPECT_LT(classic->CurTotalHP(), classic->TotalHP());
    EXPECT_EQ(far->CurTotalHP(), far->TotalHP());
}

}  // namespace
}  // namespace Orvale::test
