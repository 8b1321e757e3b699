// The phoenix, protections from hits, techs, and where crystals and fruits appear.
#include <gmock/gmock.h>

#include "guns/gun_buffs.h"
#include "guns/techs/gun_techs.h"
#include "skills/pickups/gun_pickups.h"
#include "tests/support/arena.h"

namespace {

using namespace Orvale;
using engine::Vec3;

class GunPowers : public testing::Test {
protected:
    static double Loss(const test::Arena::Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }

    test::Arena game;
    PlayerController& player = game.Player();
    GunController& gun = *player.gun;
    const test::Arena::Enemy near = game.Stand(6), far = game.Stand(14, 3);
};

TEST_F(GunPowers, ThePhoenixHastensTheGunAndDiesInItsPlayersPlace) {
    gun.PhoenixTime = 3, gun.PhoenixDamage = 2;
    gun.PhoenixFireRateIncrease = 1, gun.PhoenixCriticalRateIncrease = 0.5f;
    const int pace = gun.fireRate;
    const auto wake = [&] { player.LaunchSkill(DamageType::RisingPhoenix, near.Get(), {}, 1); };
    wake();
    game.Run(2);
    EXPECT_EQ(gun.fireRate, pace / 2);
    wake();  // the same one flies on
    game.Run(2);
    EXPECT_EQ(gun.fireRate, pace / 2);
    EXPECT_EQ(Loss(far), 0);
    game.Run(1.2f);
    EXPECT_EQ(gun.fireRate, pace);
    EXPECT_GT(Loss(far), 0);

    wake();
    game.Run(0.5f);
    const double before = Loss(near);
    player.BeHit(1e9, ZombieModel::None, nullptr, true);
    EXPECT_DOUBLE_EQ(player.curHP(), player.maxHP() / 2);
    EXPECT_FALSE(player.AlreadyDead());
    EXPECT_EQ(gun.fireRate, pace);
    EXPECT_GT(Loss(near), before);
}

TEST_F(GunPowers, AProtectionWithoutALimitOfHitsStopsThemAll) {
    constexpr float kSeconds = 10;
    const double health = player.curHP();
    const auto isHurt = [&] {
        game.Run(0.1f);  // a protection begins one frame later
        for (int i = 0; i < 3; ++i) player.BeHit(1, ZombieModel::None);
        return player.curHP() < health;
    };
    player.Immortal(kSeconds, /*immortalHitCount=*/4);
    EXPECT_FALSE(isHurt());
    player.Immortal(kSeconds);  // replaces the first protection, which would stop only one more hit
    EXPECT_FALSE(isHurt());
    player.Immortal(kSeconds, /*immortalHitCount=*/2);
    EXPECT_TRUE(isHurt());
}

TEST_F(GunPowers, TechsStrikeOnceASecondWithTheirChance) {
    auto& techs = gun.Object().Add<GunTechs>()->techEffects;
    using enum TechEffectType;
    techs[ELECTROCUTE_ZOMBIE_RANDOM_PER_SECOND] = {
        .firstParam = 0, .secondParam = 2, .thirdParam = 1, .techrare = 1};
    techs[FREEZE_ZOMBIE_AND_REDUCE_HEALTH_PER_SECOND] = techs[ELECTROCUTE_ZOMBIE_RANDOM_PER_SECOND];
    game.Run(3);
    EXPECT_EQ(Loss(near), 0);
    for (const TechEffectType type :
         {ELECTROCUTE_ZOMBIE_RANDOM_PER_SECOND, FREEZE_ZOMBIE_AND_REDUCE_HEALTH_PER_SECOND}) {
        const double before = Loss(near), besides = Loss(far);
        techs[type].firstParam = 100;
        game.Run(1.1f);
        EXPECT_GT(Loss(near), before);
        EXPECT_GT(Loss(far), besides);
        techs[type].firstParam = 0;
    }
    const int pace = gun.fireRate;
    techs[BOOST_FIRERATE_AFTER_KILL_ZOMBIE] = {.firstParam = 1};
    gun.Get<GunTechs>()->HandleTechEffectBeHit(100, 1);
    EXPECT_EQ(gun.fireRate, pace / 2);
    game.Run(1.2f);
    EXPECT_EQ(gun.fireRate, pace);
}

TEST_F(GunPowers, CrystalsWaitForTheControls) {
    game.Hud().SetcontrollUIActive(false);  // as in an opening
    gun.CrystalTypeRatio = {1, 0, 0, 0, 0, 0, 0};
    gun.CrystalExistDur = 9;
    GunPickups::TakeUpGun(gun);
    const GunPickups& pickups = *gun.Get<GunPickups>();
    game.Run(2);
    EXPECT_TRUE(pickups.Crystals().empty());
    game.Hud().SetcontrollUIActive(true);
    game.Run(0.4f);
    EXPECT_TRUE(pickups.Crystals().empty());
    game.Run(1.4f);
    EXPECT_EQ(pickups.Crystals().size(), 3u);
}

TEST_F(GunPowers, CrystalsAndFruitsAppearWhereTheyCanBeShot) {
    gun.CrystalTypeRatio = {0, 1, 0, 3, 0, 0, 0};
    GunPickups::TakeUpGun(gun);
    GunPickups& pickups = *gun.Get<GunPickups>();
    const Vec3 ahead = player.Object().Forward().Flat();
    for (int i = 0; i < 60; ++i) {
        EXPECT_THAT(GunPickups::Draw(gun.CrystalTypeRatio), testing::AnyOf(1, 3));
        const Vec3 way = *pickups.CrystalPlace(i % 3) - player.Position();
        EXPECT_LT(Angle(way.Flat(), ahead), 75);
        EXPECT_LT(way.Length(), 14);
    }
    const auto first = pickups.FruitPlace(0), second = pickups.FruitPlace(1), third = pickups.FruitPlace(2);
    ASSERT_TRUE(first && second);
    EXPECT_LT(Distance(first->Flat(), near->Position().Flat()), 4);
    EXPECT_LT(Distance(second->Flat(), far->Position().Flat()), 4);
    EXPECT_FALSE(third);
}

}  // namespace
