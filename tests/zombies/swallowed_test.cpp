// Each kind of enemy in a cloud that swallows him: he is gone afterwards, or as large as before.
#include "battle/film/fall_film.h"
#include "battle/film/view_flight.h"
#include "skills/frame/skill_item.h"
#include "tests/zombies/row_battle.h"

namespace Orvale::test {
namespace {

class SwallowedEnemies : public testing::TestWithParam<int> {
protected:
    Arena game{{GetParam()}};

    Arena::Enemy Swallow() {
        const auto enemy = game.Enter(GetParam(), 12);
        EXPECT_EQ(enemy->Object().LocalScale(), enemy->zombieConfig->scale);
        const auto launch = std::make_shared<SkillLaunch>();
        launch->player = game.Player();
        launch->damage = 100;
        launch->Mark(*enemy, engine::Template::Named("Prefab/Skill/Phosgene/Swallow"));
        return enemy;
    }
    static float SizeOf(const ZombieBase& enemy) {
        return enemy.Object().LocalScale().x / enemy.zombieConfig->scale.x;
    }
};

TEST_P(SwallowedEnemies, AreGoneOrAsLargeAsBefore) {
    const auto swallowed = Swallow();
    game.Run(2);
    if (!swallowed->isDead()) {  // no blow reaches him
        EXPECT_EQ(SizeOf(*swallowed), 1);
    } else if (!swallowed->isDespawned) {
        EXPECT_LT(SizeOf(*swallowed), 0.1);
        FallFilm::Current()->Begin();
        EXPECT_FALSE(ViewFlight::IsAway());
    }

    const auto shot = Swallow();
    game.Run(0.7f);
    shot->BeHit({.player = game.Player(), .beHitPart = ZombiePart::BodyUpper, .isForcedDead = true});
    game.Run(0.3f);
    if (!shot->isDespawned && shot->isDead()) EXPECT_EQ(SizeOf(*shot), 1);
}

INSTANTIATE_TEST_SUITE_P(Kinds, SwallowedEnemies, testing::ValuesIn(RowsOfKinds()),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Orvale::test
