#include "zombies/body/weak_points.h"

#include <gtest/gtest.h>

#include "tests/support/arena.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale::test {
namespace {

using enum ZombiePart;

TEST(WeakPoints, EachBreaksByWhatItHasTaken) {
    Arena game;
    WeakPointsV2 points(*game.Enter(1), {}, 1);
    points.SetWeakPointsV2(10, false, {Head, LeftArmUpper});
    points.RecordDmg(Head, 6);
    EXPECT_FALSE(points.IsBroken(Head));
    points.RecordAoeDmg(10);
    EXPECT_TRUE(points.IsBroken(Head));
    EXPECT_FALSE(points.IsBroken(LeftArmUpper));
    points.Deactive(false);
    EXPECT_FALSE(points.HasWeakPoint());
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
