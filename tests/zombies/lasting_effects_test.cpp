#include <gtest/gtest.h>

#include "config/tables/guns/config_skill_sp_ab.h"
#include "terms/skill_type.h"
#include "tests/support/arena.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale::test {
namespace {

class LastingEffects : public testing::TestWithParam<int> {
protected:
    LastingEffects() { game.Run(1); }

    void Lay(Skill_Type type) {
        SkillSpAbConfig config;
        config.totalDam = 1, config.timeAlive = 3, config.damPerSecond = 5;
        enemy->zombieSbApEffControl->InitializeSpAb(&game.Player(), config, enemy->bodyPart->Position(), type,
                                                    false);
    }
    float WalkedIn(float seconds) {
        const engine::Vec3 from = enemy->Object().Position();
        game.Run(seconds);
        return Distance(from, enemy->Object().Position());
    }

    Arena game{{GetParam()}};
    Arena::Enemy enemy = game.Enter(GetParam(), 18);
};

TEST_P(LastingEffects, FireHurtsUntilItIsOut) {
    Lay(Skill_Type::Fire);
    game.Run(0.5f);
    const double atFirst = enemy->CurTotalHP();
    game.Run(3.5f);
    const double atLast = enemy->CurTotalHP();
    EXPECT_LT(atLast, atFirst);
    EXPECT_GT(WalkedIn(3), 1);
    EXPECT_EQ(enemy->CurTotalHP(), atLast);
}

TEST_P(LastingEffects, IceHoldsUntilItThaws) {
    Lay(Skill_Type::Ice);
    game.Run(0.5f);
    EXPECT_LT(WalkedIn(2), 0.1f);
    game.Run(2);
    EXPECT_GT(WalkedIn(2), 1);
}

TEST_P(LastingEffects, WhatReplacesLightningGivesHimHisPaceBack) {
    const float pace = WalkedIn(2);
    Lay(Skill_Type::Lightning);
    game.Run(0.5f);
    Lay(Skill_Type::Fire);
    game.Run(5);
    EXPECT_NEAR(WalkedIn(2), pace, 0.3f * pace);
}

TEST_P(LastingEffects, NoneOutlastsALife) {
    for (int life = 0; life < 3; ++life) {
        Lay(Skill_Type::Fire);
        enemy->ZombieDisappear();
        game.WaitUntilGone(*enemy);
        game.EnterAgain(*enemy, GetParam(), 18);
        game.Run(2);
        EXPECT_EQ(enemy->CurTotalHP(), enemy->TotalHP());
    }
}

INSTANTIATE_TEST_SUITE_P(NewerAndClassic, LastingEffects, testing::Values(2, 7));

}  // namespace
}  // namespace Orvale::test
