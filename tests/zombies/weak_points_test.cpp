/*
 * Exercises weak-point bookkeeping directly, then sphere damage against enemies placed in an
 * arena. The direct test feeds damage into a tracker and reads back which parts broke. The area
 * tests check who is hit and where the damage lands.
 */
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
    // Head already carries 6, so this hit breaks it; the arm has taken nothing else and must
    // survive, so an area hit of 10 alone must not break a part set up with 10.
    points.RecordAoeDmg(10);
    EXPECT_TRUE(points.IsBroken(Head));
    EXPECT_FALSE(points.IsBroken(LeftArmUpper));
    points.Deactive(false);
    EXPECT_FALSE(points.HasWeakPoint());
}

TEST(AreaDamage, HurtsThoseWithinItsRadius) {
    Arena game({1, 7});
    // With radius 3 centred on the first enemy, the 1.5 offset falls inside and the one 8 further
    // along falls outside, hence the expected count of 2.
    const auto newer = game.Enter(1, 10), classic = game.Enter(7, 10, 1.5f), far = game.Enter(1, 18);
    EXPECT_EQ(ZombieUtils::DoDmgToZbInSphereRadius(
                  {.origin = newer->bodyPart->Position(), .radius = 3, .player = &game.Player(), .dmg = 5}),
              2);
    game.Frame();
    EXPECT_LT(newer->CurTotalHP(), newer->TotalHP());
    EXPECT_LT(classic->CurTotalHP(), classic->TotalHP());
    EXPECT_EQ(far->CurTotalHP(), far->TotalHP());
}

TEST(AreaDamage, ChoosesTheWeakPartAnewForEach) {
    Arena game;
    const auto weak = game.Enter(1, 10), plain = game.Enter(1, 10, 1.5f), weakToo = game.Enter(1, 10, -1.5f);
    for (const auto& enemy : {weak, weakToo}) {
        enemy->weakpoint = std::make_shared<WeakPointsV2>(*enemy, engine::TemplateRef(), 1);
        enemy->weakpoint->SetWeakPointsV2(4, false, {LeftArmUpper});
    }
    // Read before the blast and also used as the baseline for weak, which relies on both enemies
    // entering with equal arm health.
    const double arm = plain->curLArmHP;
    ZombieUtils::DoDmgToZbInSphereRadius({.origin = weak->bodyPart->Position(),
                                          .hitpart = BodyUpper,
                                          .radius = 3,
                                          .player = &game.Player(),
                                          .dmg = 5,
                                          .breakWeakpoint = true});
    EXPECT_LT(weak->curLArmHP, arm);
    // The requested part is BodyUpper, so an arm chosen for a weak-pointed enemy must not carry
    // over to this one.
    EXPECT_EQ(plain->curLArmHP, arm);
    for (const auto& enemy : {weak, weakToo}) EXPECT_TRUE(enemy->weakpoint->IsBroken(LeftArmUpper));
}

}  // namespace
}  // namespace Orvale::test
