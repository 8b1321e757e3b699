/*
 * Burns enemies in three ways: with a puff of flame, with a fire put on a body, and with hell fire
 * on the ground. Damage is read from lost health, the fires from their manager, and the char from
 * the materials of the enemy's meshes. Fire and char are checked apart, because the char outlasts
 * the fire.
 */
#include <gmock/gmock.h>

#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/render/solids.h"
#include "skills/frame/flame_mat_on_zombie_manager.h"
#include "skills/in_flight/flame.h"
#include "tests/support/arena.h"

namespace {

using namespace Orvale;
using engine::Vec3;

class Fire : public testing::Test {
protected:
    static double Loss(const test::Arena::Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }
    // The least charred mesh decides, so a value above 0 means that all of them are charred.
    static float Charred(const test::Arena::Enemy& enemy) {
        float least = 1;
        for (const auto& mesh : enemy->replaceSkinMesh)
            least = std::min(least, mesh->OwnMaterial().Number("_Burned"));
        return least;
    }

    test::Arena game;
    FlameMatOnZombieManager& fires = Gameplay::instance()->flameMatOnZombieManager();
};

TEST_F(Fire, APuffBurnsTheFirstTwoAndTheyCharForAWhile) {
    const test::Arena::Enemy row[] = {game.Stand(4), game.Stand(5.5f), game.Stand(7)};
    // Aimed at the third, so the puff has to pass the first two on its way and be spent on them.
    const Vec3 aim = row[2]->bodyPart->Position();
    const auto puff = EffectPoolManager::instance()->SpawnEffAt("Effects/EF_Flame", game.Player().Position());
    puff->Get<Flame>()->Init(game.Gun(), {.aim = aim, .damage = 50});
    game.Run(1.4f);
    EXPECT_FALSE(puff->IsActive());
    EXPECT_GT(Loss(row[0]), 0);
    EXPECT_GT(Loss(row[1]), 0);
    EXPECT_EQ(Loss(row[2]), 0);
    EXPECT_TRUE(fires.IsBurning(*row[0]));
    game.Run(2);
    EXPECT_NEAR(Charred(row[0]), 0.35f, 0.01f);
    game.Run(4);
    EXPECT_EQ(fires.FireCount(), 0);
    // No fire is left, yet he is as dark as before.
    EXPECT_NEAR(Charred(row[0]), 0.35f, 0.01f);
}

TEST_F(Fire, GoesWithTheBody) {
    const test::Arena::Enemy enemy = game.Enter(1, 8);
    fires.AddZombie(*enemy, engine::Template::Named("Effects/EF_BodyFire"), {}, {});
    EXPECT_EQ(fires.FireCount(), 1);
    // A body that goes back must take its fire off at once, and not come out charred later.
    enemy->DoDespawn();
    EXPECT_EQ(fires.FireCount(), 0);
    game.Run(2);
    EXPECT_EQ(Charred(enemy), 0);
}

TEST_F(Fire, HellBurnsEachWhoComesNearOnce) {
    const test::Arena::Enemy near = game.Stand(6), far = game.Stand(6, 5);
    game.Player().UseHellFire(near->Position(), 2, 100);
    game.Run(0.1f);
    EXPECT_TRUE(near->beingFire);
    const double first = Loss(near);
    // Bounded above too, so that burning him again and again within the 0.1 seconds fails.
    EXPECT_LT(first, 250);
    EXPECT_GT(first, 0);
    EXPECT_EQ(Loss(far), 0);
}

}  // namespace
