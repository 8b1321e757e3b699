// What special ammunition leaves on enemies.
#include <gmock/gmock.h>

#include "config/tables/guns/config_special_bullet.h"
#include "engine/render/figure.h"
#include "guns/special_bullet.h"
#include "skills/ammunition/ammo_debuffs.h"
#include "tests/support/arena.h"

namespace {

using namespace Orvale;

// By their second number the neighbour is 2 away from the one who is hit, and the far one 8 away
// on the other side.
class Ammunition : public testing::Test {
protected:
    static double Loss(const test::Arena::Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }
    // Also proves that a bullet that isn't active leaves nothing. The enemy must therefore not
    // have this debuff yet, or the first expectation fails.
    static void Hit(const test::Arena::Enemy& enemy, SpecialBulletType type, int level) {
        SpecialBullet bullet;
        bullet.Refresh(type, level);
        bullet.CheckDebuff(*enemy);  // not active yet
        EXPECT_FALSE(AmmoDebuffs::HasZombies(type, enemy.Get()));
        bullet.SetActive(true);
        bullet.CheckDebuff(*enemy);
        EXPECT_TRUE(AmmoDebuffs::HasZombies(type, enemy.Get()));
    }

    test::Arena game;
    const test::Arena::Enemy hit = game.Stand(6), neighbour = game.Stand(6, 2), far = game.Stand(6, -8);
};

TEST_F(Ammunition, EveryRowHurtsEndsAndLeavesTheEnemyAsHeWas) {
    const struct {
        const char* look;
        bool spreads[3];  // by level
    } kinds[] = {{"Ablaze", {false, true, true}},
                 {"Chilled", {false, false, true}},
                 {"Corroded", {false, true, true}},
                 {"Charged", {false, true, true}},
                 {"Doomed", {false, false, false}}};
    for (const SpecialBulletRecord* row : *ConfigManager::instance()->configSpecialBullet()) {
        SCOPED_TRACE(row->id);
        // Types count from 1, so type 1 reads the first entry. The entries must stay in the order
        // of the types, and a new type needs one of its own.
        const auto& kind = kinds[row->type - 1];
        // The same three enemies serve for every row and their losses add up, so each row compares
        // with what was lost before it.
        const double before = Loss(hit), besides = Loss(neighbour), away = Loss(far);
        Hit(hit, SpecialBulletType{row->type}, row->level);
        game.Run(0.5f);
        EXPECT_TRUE(hit->Get<engine::Figure>()->Shows(kind.look));
        game.Run(row->duration + 8);  // and the time that it was frozen
        EXPECT_GT(Loss(hit), before);
        // Compared for equality, so a spread at a level that should have none fails as well as one
        // that is missing.
        EXPECT_EQ(Loss(neighbour) > besides, kind.spreads[row->level - 1]);
        EXPECT_EQ(Loss(far), away);
        game.Run(10);  // nobody is frozen twice in 20 seconds
        for (const auto& enemy : {hit, neighbour}) {
            EXPECT_FALSE(AmmoDebuffs::HasZombies(SpecialBulletType{row->type}, enemy.Get()));
            EXPECT_FALSE(enemy->Get<engine::Figure>()->Shows(kind.look));
            EXPECT_FALSE(enemy->beingFrozen);
        }
    }
}

TEST_F(Ammunition, OneWhoIsFrozenStaysSoWhenAnotherKindEnds) {
    Hit(hit, SpecialBulletType::Cryo, 2);
    Hit(neighbour, SpecialBulletType::Incendiary, 2);
    game.Run(0.2f);
    // The fire came over from the neighbour, so the one who is hit now burns and is frozen at
    // once.
    EXPECT_TRUE(AmmoDebuffs::HasZombies(SpecialBulletType::Incendiary, hit.Get()));
    // Far more than he can bear: with his death the fire that he spread must end too, but not the
    // frost.
    neighbour->BeHit({.player = &game.Player(), .damage = 1e12, .beHitPart = ZombiePart::Head});
    game.Run(2);
    EXPECT_FALSE(AmmoDebuffs::HasZombies(SpecialBulletType::Incendiary, hit.Get()));
    EXPECT_TRUE(hit->beingFrozen);
    game.Run(2);
    EXPECT_FALSE(hit->beingFrozen);
}

TEST_F(Ammunition, AllWhoBurnSpreadItAndNobodyIsDisarmed) {
    const auto left = game.Stand(6, -6);  // beside the far one only
    Hit(hit, SpecialBulletType::Incendiary, 2);
    // No frame runs between these hits. A spread in between would break what Hit expects at its
    // start.
    Hit(neighbour, SpecialBulletType::Incendiary, 2);
    Hit(far, SpecialBulletType::Incendiary, 2);
    game.Run(0.1f);
    // He is 2 away from the far one, but 6 and 8 from the others, so he can only have caught it
    // there.
    EXPECT_TRUE(AmmoDebuffs::HasZombies(SpecialBulletType::Incendiary, left.Get()));
    const double burnt = Loss(neighbour);
    // The neighbour's own fire must go on hurting him, though burning enemies around him spread
    // theirs as well.
    game.Run(3);  // longer than a spread lasts
    EXPECT_GT(Loss(neighbour), burnt);
}

TEST_F(Ammunition, DoomStaysWhereItsVictimDied) {
    Hit(hit, SpecialBulletType::Doom, 3);
    game.Run(0.1f);
    const double before = Loss(neighbour);
    // Doom doesn't spread while its victim lives, as the table above has it, so what reaches the
    // neighbour comes from this death: first the burst, then the debuff that goes on hurting.
    hit->BeHit({.player = &game.Player(), .damage = 1e12, .beHitPart = ZombiePart::Head});
    game.Run(0.2f);
    const double burst = Loss(neighbour);
    EXPECT_GT(burst, before);
    EXPECT_TRUE(AmmoDebuffs::HasZombies(SpecialBulletType::Doom, neighbour.Get()));
    game.Run(2);
    EXPECT_GT(Loss(neighbour), burst);
}

}  // namespace
