/*
 * Tests how thrown bills are kept under a limit and how a seed fixes the throw of a bill.
 */
#include "engine/core/random.h"
#include "engine/test/game.h"
#include "zombies/kinds/humvee/eff_money_burst.h"

namespace {

using namespace Orvale;

class MoneyBurst : public testing::Test {
protected:
    engine::test::Game game;
    // Its explosion asks for more bills than its limit allows.
    const engine::Ref<Eff_MoneyBurst> burst = game.FromJson(R"({"Eff_MoneyBurst": {
        "_moneyModelPrefab": "bundles/Convoy/Banknote", "minForce": 70, "maxForce": 125, "limit": 10, "explodeLimit": 12}})")
                                                  ->Get<Eff_MoneyBurst>();
};

TEST_F(MoneyBurst, EndsBelowItsLimitAndTheOldestBillMakesRoom) {
    burst->OnHumveeExplode();
    // The explosion asks for 12 with a limit of 10, and 9 remain because the count is kept below
    // the limit, not at it.
    ASSERT_EQ(burst->spawnedMoney.size(), 9u);
    const auto second = burst->spawnedMoney[1];
    burst->Emit(-1);
    EXPECT_EQ(burst->spawnedMoney.size(), 9u);
    // The former second bill is now in front, so the first one thrown was removed.
    EXPECT_EQ(burst->spawnedMoney.front(), second);
}

TEST_F(MoneyBurst, ASeedRepeatsItsThrowAndLeavesTheGamesChanceAlone) {
    burst->Emit(7);
    const float drawn = engine::Random::Range(0.0f, 1.0f);
    burst->Emit(7);
    // Had Emit reseeded the shared generator, the same seed would make both draws equal.
    EXPECT_NE(engine::Random::Range(0.0f, 1.0f), drawn);
    EXPECT_EQ(burst->spawnedMoney[0]->Forward(), burst->spawnedMoney[1]->Forward());
}

}  // namespace
