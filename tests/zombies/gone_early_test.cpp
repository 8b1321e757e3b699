// The fall of one whom a hit has killed waits for his next frame. What takes his body away before that, as
// the card that blows it up does, must not take him out of the battle's count.
#include "tests/places/place_battle.h"
#include "tests/zombies/row_battle.h"

namespace Orvale::test {
namespace {

int Fallen() { return Gameplay::instance()->currentZombieDestroyed; }

// The first row of each kind, as many as one battle loads.
std::vector<std::vector<int>> Groups() {
    constexpr std::size_t kMost = 30;
    std::vector<std::vector<int>> groups(1);
    for (const int row : RowsOfKinds()) {
        if (groups.back().size() == kMost) groups.emplace_back();
        groups.back().push_back(row);
    }
    return groups;
}

TEST(GoneBeforeTheFall, EachKindCounts) {
    for (const auto& rows : Groups()) {
        Arena game(rows);
        for (const int row : rows) {
            const auto enemy = game.Enter(row, 8);
            SCOPED_TRACE(enemy->Name());
            const int fallen = Fallen();
            enemy->BeHit({.player = game.Player(),
                          .damage = 1e12,
                          .beHitPart = ZombiePart::BodyUpper,
                          .pointHit = enemy->Position(),
                          .gunDmg = true,
                          .lastDamDealer = &game.Gun()});
            const bool isDead = enemy->isDead();  // some can't be hit as they enter
            if (isDead) enemy->Despawn(true);
            game.Run(1);
            EXPECT_EQ(Fallen(), fallen + isDead);
        }
    }
}

TEST(GoneBeforeTheFall, ARipperWalksNoFurther) {
    constexpr int kRipper = 226;
    Arena game({kRipper});
    const auto ripper = game.Enter(kRipper, 8);
    game.RunUntil([&] { return ripper->GetCurrentState() == ZombieState::Howl; }, "it to sidle", 20);
    game.Hit(*ripper, ZombiePart::BodyUpper, 1e12);
    ripper->Despawn(true);
    game.Run(1);
    EXPECT_EQ(Fallen(), 1);
}

TEST(GoneBeforeTheFall, CountsWhomTheMadGeniusWouldRaise) {
    constexpr int kClerk = 2, kMadGenius = 154;
    PlaceBattle game(kCity);
    game.Equip(0, "AK47");  // it leaves a body whole
    game.Send(kMadGenius, 0, "0|1");
    game.Send(kClerk, 0);
    game.Begin();
    game.RunUntil([&] { return game.Enemies().size() == 2; }, "the clerk");
    const auto clerk = game.Enemies().back();
    game.RunUntil([&] { return clerk->Position().z < 11; }, "the clerk to pass");
    clerk->SetCurTotalHP(0.01);
    game.AimAt(clerk->bodyPart->fastCollider->GetWorldCenter());
    game.Shoot();
    game.Run(0.2f);
    ASSERT_TRUE(clerk->isDead());
    ASSERT_EQ(Fallen(), 0) << "he waits";
    clerk->Despawn(true);
    game.Run(1);
    EXPECT_EQ(Fallen(), 1);
}

}  // namespace
}  // namespace Orvale::test
