// Wonders that a skin calls into the fight, as far as the sweep of all skins does not see it.
#include <gtest/gtest.h>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/spawn_pool.h"
#include "engine/text/text.h"
#include "player/i_enemy_target.h"
#include "skills/beside_the_player/explosive_touch_skill.h"
#include "skills/companions/baby_pumpkin.h"
#include "skills/companions/ghost.h"
#include "skills/pickups/gun_pickups.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using engine::Vec3;
using test::SkillBattle;
using Enemy = test::Arena::Enemy;

// ---- All records of each, also those that no player reaches

struct WonderSkin {
    DamageType kind;
    const char* gun;
    int index;
};
void PrintTo(const WonderSkin& skin, std::ostream* out) { *out << engine::ToText(skin.kind); }

class WonderTiers : public testing::TestWithParam<WonderSkin> {};

// Sets off each tier of a wonder in turn within one battle, then ends that battle and looks for
// anything left behind.
TEST_P(WonderTiers, HurtAndEndWithTheBattle) {
    const auto& [kind, gun, index] = GetParam();
    SkillBattle game(gun, index, kind);
    engine::Random::Seed(1);  // meteors may miss all
    // Four enemies close together, so that a wonder that strikes at random or around its target
    // finds someone.
    const Enemy crowd[] = {game.Stand(9), game.Stand(9, 1.5f), game.Stand(10.5f), game.Stand(10.5f, -1.5f)};
    // Sums over the whole crowd, because it does not matter here which of them is hit.
    const auto taken = [&] {
        double sum = 0;
        for (const Enemy& enemy : crowd) sum += SkillBattle::Taken(*enemy);
        return sum;
    };
    // Read before the first wonder, as some of them change the pace of the gun while they last.
    const int pace = game.Gun().fireRate;
    for (const int tier : {0, 1, 2}) {
        SkillManager::PlayedTier() = tier;
        // Read anew for each tier, so that the harm already done by an earlier one can't make up
        // for a tier that does nothing.
        const double before = taken();
        game.SetOff(*crowd[0]);
        game.Run(7);
        EXPECT_GT(taken(), before) << "tier " << tier;
    }
    // The battle may end while the last wonder still acts. Within 0.3 s its objects must be gone,
    // the enemies released and the pace of the gun restored.
    DSystem::instance()->endBattle = true;
    game.Run(0.3f);
    EXPECT_TRUE(SkillBattle::Out().empty());
    EXPECT_EQ(Holds::Count(), 0u);
    EXPECT_EQ(game.Gun().fireRate, pace);
}

INSTANTIATE_TEST_SUITE_P(Each, WonderTiers,
                         testing::Values(WonderSkin{DamageType::WarHowl, "M4A1", 40},
                                         WonderSkin{DamageType::Telekinesis, "MP5", 40},
                                         WonderSkin{DamageType::AncientCurses, "M3S90", 40},
                                         WonderSkin{DamageType::TempestWrath, "Laser", 41},
                                         WonderSkin{DamageType::Thunderstruck, "M249", 41},
                                         WonderSkin{DamageType::SweetEmbrace, "XM1014", 43},
                                         WonderSkin{DamageType::MeteorRain, "MGL", 40},
                                         WonderSkin{DamageType::RockStar, "MP5", 42},
                                         WonderSkin{DamageType::PlasmaFlare, "Blaster", 41},
                                         WonderSkin{DamageType::SwordMaster, "AC12", 41}),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

// ---- The newer ones

TEST(Wonders, ABoltGoesWhenItHasStruck) {
    // Counts all that is spawned from the effects pool, not just the bolt. Something must be there
    // after 2 s, and after 6 s the pool must have it all back.
    SkillBattle game("M249", 41, DamageType::Thunderstruck);
    const auto count = [] { return engine::SpawnPool::Named("Effects").Spawned().size(); };
    game.SetOff(*game.Stand(9));
    game.Run(2);
    EXPECT_GT(count(), 0u);
    game.Run(4);
    EXPECT_EQ(count(), 0u);
}

// Follows one skill through its stages by the total damage: a strike of 6, a stun, a burst of 8,
// and then a fire that takes 4 at a time.
TEST(Wonders, AMindStrikesHoldsBurstsAndBurns) {
    SkillBattle game("MP5", 40, DamageType::Telekinesis);
    const Enemy enemy = game.Stand(9), far = game.Stand(9, 9);
    game.SetOff(*enemy);
    game.Run(1.6f);
    EXPECT_EQ(game.Taken(*enemy), 6);
    EXPECT_TRUE(Holds::Has(*enemy, Hold::Stun));
    game.Run(3);
    // After 4.6 s the strike, the burst and the first tick of the fire have come, 18 in all, and
    // the stun is over.
    EXPECT_EQ(game.Taken(*enemy), 6 + 8 + 4);
    EXPECT_FALSE(Holds::Has(*enemy, Hold::Stun));
    game.Run(10.5f);
    // The fire burns for 20 ticks, which makes 6 + 8 + 80 = 94. The tolerance is one tick, as the
    // last may fall just before or after the check.
    EXPECT_NEAR(game.Taken(*enemy), 6 + 8 + 4 * 20, 4);
    EXPECT_EQ(game.Taken(*far), 0);
}

TEST(Wonders, FiveSheetsPlayForTheGunWhileTheyFly) {
    SkillBattle game("MP5", 42, DamageType::RockStar);
    const Enemy enemy = game.Stand(25);
    GunController& gun = game.Gun();
    const int pace = gun.fireRate;
    const double damage = gun.damage;
    // The tier has to be set before the skill is set off; the five sheets checked below are those
    // of this tier.
    SkillManager::PlayedTier() = 2;
    game.SetOff(*enemy);
    EXPECT_EQ(SkillBattle::Out().size(), 5u);
    game.RunUntil([] { return SkillBattle::Out().empty(); }, "the last sheet", 12);
    // Gives the gun a moment after the last sheet to drop what it was lent. Both values must then
    // come back exactly, so a damage that is off by a rounding error fails.
    game.Run(0.1f);
    EXPECT_EQ(gun.fireRate, pace);
    EXPECT_EQ(gun.damage, damage);
}

TEST(Wonders, WhateverEndsTheStillTimeTheWorldGoesOn) {
    SkillBattle game("Magnum", 40, DamageType::ExplosiveTouch);
    const Enemy enemy = game.Stand(9), other = game.Stand(9, 3);
    const int pace = game.Gun().fireRate, chance = pace / 10;  // revolvers never fire twice alike
    // The ways in which the still time can end: by running out, or with the battle. The second has
    // to be last, because nothing here sets endBattle back.
    const std::function<void()> ends[] = {[] {}, [] { DSystem::instance()->endBattle = true; }};
    for (const auto& end : ends) {
        game.SetOff(*enemy);
        game.Run(0.6f);
        EXPECT_TRUE(ExplosiveTouchSkill::IsActiveSkill(game.Player()));
        // The interval between shots must be under a fifth of the usual, so the gun fires more
        // than five times as fast.
        EXPECT_LT(game.Gun().fireRate, pace / 5);
        end();
        // 1.1 s after the start the still time must be over in either case. For a pace of 400 the
        // gun may be off by 40.
        game.Run(0.5f);
        EXPECT_FALSE(ExplosiveTouchSkill::IsActiveSkill(game.Player()));
        EXPECT_NEAR(game.Gun().fireRate, pace, chance);
        EXPECT_FALSE(enemy->beingSlow);
        game.Run(2);
    }
    EXPECT_GT(game.Taken(*other), 0);
}

TEST(Wonders, ASpiritSwellsBesideItsVictimAlsoOnARoof) {
    SkillBattle game("Blaster", 11, DamageType::YokaiStrength);
    const Enemy enemy = game.Stand(9);
    game.Stand(9, 2);
    // Puts the victim 6 above the place where he stood, while the other stays below. The damage at
    // the end is asked of the raised one.
    SkillBattle::Hold(*enemy, enemy->Position() + engine::Vec3::Up() * 6);
    game.SetOff(*enemy);
    game.RunUntilAllIsOver();
    EXPECT_GT(game.Taken(*enemy), 0);
}

TEST(Wonders, ThornsHealThePlayerWithTheBloodOfAll) {
    SkillBattle game("XM1014", 43, DamageType::SweetEmbrace);
    const Enemy enemy = game.Stand(8);
    game.Stand(8, 2);
    PlayerController& player = game.Player();
    // At full health there would be no room to heal. From half, the gain of about 6 can show.
    player.SetCurHP(player.maxHP() / 2);
    const double before = player.curHP();
    game.SetOff(*enemy);
    game.Run(5);
    EXPECT_NEAR(player.curHP(), before + 6, 0.5);
}

// ---- The older ones

class OlderWonders : public testing::Test {
protected:
    // Reads the loss from the health itself, so it is in plain points: a launch of 100 at a rate
    // of 2 shows as 200.
    static double Loss(const Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }
    void Launch(DamageType kind, const Enemy& at, double damage = 100) {
        player.LaunchSkill(kind, at.Get(), at->bodyPart->Position(), damage);
    }

    // Members are initialised in this order, and each one below uses one above: the player comes
    // from the game, the gun from the player, and the enemies need the arena. Moving them would
    // read a member before it exists.
    test::Arena game;
    PlayerController& player = game.Player();
    GunController& gun = *player.gun;
    const Enemy target = game.Stand(10), besides = game.Stand(10, 2), far = game.Stand(10, 9);
};

// The target takes 100 * 2 and the one 2 beside him 100 * 1, while the one 9 away is out of reach.
TEST_F(OlderWonders, LightningLeapsWithTheDamageOfItsOwnHit) {
    gun.ZeusDmgRate = 2, gun.ZeusSubDmgRate = 1, gun.ZeusDuration = 0.5f;
    Launch(DamageType::Zeus, target);
    game.Run(1);
    EXPECT_EQ(Loss(target), 200);
    EXPECT_EQ(Loss(besides), 100);
    EXPECT_EQ(Loss(far), 0);
    // Three times the damage must leap three times as hard: 300 on top of the first 100 makes 400.
    // A leap that kept the damage of the first launch would stop at 200.
    Launch(DamageType::Zeus, target, 300);
    game.Run(1);
    EXPECT_EQ(Loss(besides), 400);
}

// At a rate of 1 and a damage of 100 the whirlpool takes 100 a second, so 200 after 2.1 s. It is
// still holding its victim when the battle ends, and must let go then.
TEST_F(OlderWonders, AWhirlpoolLetsGoWhenTheBattleEnds) {
    gun.WhirlPoolDamagePerSec = 1;
    Launch(DamageType::WhirlPool, target);
    game.Run(2.1f);
    EXPECT_EQ(Loss(target), 200);
    EXPECT_TRUE(Holds::Has(*target, Hold::Stun));
    DSystem::instance()->endBattle = true;
    game.Run(0.3f);
    EXPECT_FALSE(target->beingFrozen);
    EXPECT_EQ(Holds::Count(), 0u);
}

TEST(Wonders, AWhirlpoolsSharkTakesAFifthOfABossThroughHisArmour) {
    constexpr int kRocky = 309, kTroll = 319;
    test::Arena game({kRocky, kTroll});
    game.Gun().WhirlPoolSpecialEffectRate = 100;
    for (const int row : {kRocky, kTroll}) {
        const Enemy boss = game.Enter(row, 12);
        // A boss is immune when he enters. The whirlpool has to wait until that is over, or the
        // loss could not be measured.
        game.RunUntil([&] { return !boss->isImmune(); }, "the fight", 40);
        const Vec3 place = boss->Position();
        // Launched with a damage of 0, so that the loss comes from the shark's share of his health
        // and not from the hit.
        game.Player().LaunchSkill(DamageType::WhirlPool, boss.Get(), place, 0);
        // Runs frame by frame instead of with one Run, because in each frame the boss must be put
        // back into the whirlpool and the player healed, so that neither walking off nor a lost
        // battle spoils the measurement.
        for (float age = 0; age < 7; age += engine::Time::Delta()) {
            boss->SetPosition(place);
            game.Player().SetCurHP(game.Player().maxHP());
            game.Frame();
        }
        EXPECT_NEAR(boss->CurTotalHP() / boss->TotalHP(), 0.8, 0.01) << row;
        // Lifts the first boss out of the way, so that he takes no part in the test of the second.
        boss->SetPosition(place + Vec3::Up() * 100);
    }
}

TEST_F(OlderWonders, BusesStrikeOnceWhenTheyArrive) {
    gun.busDmgMainRate = 3, gun.busDmgSubRate = 2;
    // A chance of 100 picks the main rate and 0 the lesser one, so the blows are 100 * 3 and then
    // 100 * 2. Each is measured from the loss before it.
    for (const auto& [rateOfOne, factor] : {std::pair(100.0f, 3), {0.0f, 2}}) {
        gun.busRateMain = rateOfOne;
        const double before = Loss(target);
        Launch(DamageType::Bus1, target);
        // Nothing may be felt yet after 1.8 s; the whole blow falls in the 0.6 s after that, and
        // only once.
        game.Run(1.8f);
        EXPECT_EQ(Loss(target), before);
        game.Run(0.6f);
        EXPECT_EQ(Loss(target), before + 100 * factor);
    }
    EXPECT_EQ(Loss(far), 0);
}

TEST_F(OlderWonders, ABabyPumpkinBurstsThreeTimesAtWhomTheLastShotHit) {
    // The launch below names no enemy, so the pumpkin has only this shared record to tell it whom
    // to go for. It must be set first.
    BabyPumpkin::lastzombiebehit = target;
    player.LaunchSkill(DamageType::BabyPumpkin, nullptr, {}, 100);
    EXPECT_EQ(BabyPumpkin::ActivePumpkin(), 1);
    // With a chance of 100 a refusal can come only from the limit of one, which the pumpkin
    // already out has reached.
    gun.BabyPumpkinLimit = 1, gun.ActiveBabyPumpkinRate = 100;
    EXPECT_FALSE(gun.ActiveBabyPumpkin(BabyPumpkin::ActivePumpkin()));
    game.RunUntil([&] { return Loss(target) > 0; }, "its first burst", 5);
    // Each burst takes 100. At 2.4 s after the first, two have come; the third follows just after
    // and ends the pumpkin, with 300 in all.
    game.Run(2.4f);  // the third comes 2.5 s after it
    EXPECT_EQ(Loss(target), 200);
    game.RunUntil([] { return BabyPumpkin::ActivePumpkin() == 0; }, "its end", 1);
    EXPECT_EQ(Loss(target), 300);
    EXPECT_EQ(Loss(far), 0);
}

TEST_F(OlderWonders, AGhostsBitesCountAlsoWithoutExcellentDamage) {
    gun.ActiveGhostRate = 100, gun.GhostLimit = 1, gun.GhostTime = 3, gun.GhostAttackPerSecs = 3;
    player.LaunchSkill(DamageType::Ghost, nullptr, {}, 100);
    EXPECT_EQ(Ghost::GetActiveGhost(player), 1);
    game.Run(4);
    // A bite takes 200, twice the launched damage. The ghost may choose any of the three, so their
    // losses are added up. The quotient must be whole, or some bite counted for less.
    const double bites = (Loss(target) + Loss(besides) + Loss(far)) / 200;
    EXPECT_GE(bites, 2);
    EXPECT_EQ(bites, std::floor(bites));
    game.RunUntil([&] { return Ghost::GetActiveGhost(player) == 0; }, "its return", 6);
}

// Several bullets of one shot arrive, and the first has ended the battle.
TEST_F(OlderWonders, NoGhostComesAfterTheLastHit) {
    // Set before the launch, as the last hit of a battle would do it. The ghost must then not come
    // at all.
    DSystem::instance()->endBattle = true;
    player.LaunchSkill(DamageType::Ghost, nullptr, {}, 100);
    EXPECT_EQ(Ghost::GetActiveGhost(player), 0);
}

TEST(Pickups, AShotCrystalBurstsOnceForAll) {
    test::Arena game({1}, "Laser", [] { test::Arena::Equip(0, "Laser", 43); });
    const Enemy crowd[] = {game.Stand(9), game.Stand(12, 4)};
    GunController& gun = game.Gun();
    // All the weight lies on the last kind, so the crystal that appears can be no other.
    gun.CrystalTypeRatio = {0, 0, 0, 0, 0, 0, 100};
    const GunPickups& pickups = *gun.Get<GunPickups>();
    game.RunUntil([&] { return !pickups.Crystals().empty(); }, "a crystal", 5);
    // Keeps its own reference, because the first hit may take the crystal off the list while the
    // second must still reach the same one.
    const engine::Ref<GunPickup> crystal = pickups.Crystals()[0];
    crystal->BeHit();
    crystal->BeHit();
    // Two hits, yet only one totem may come of them. The crowd is checked afterwards, as the one
    // burst has to hurt both.
    int totems = 0;
    for (const auto& item : SkillBattle::Out()) totems += item->Name().find("Totem") != std::string::npos;
    EXPECT_EQ(totems, 1);
    for (const Enemy& enemy : crowd) EXPECT_LT(enemy->CurTotalHP(), enemy->TotalHP());
}

TEST(Prism, TenBlowsBreakItHoweverWeak) {
    test::Arena game({1}, "Blaster", [] { test::Arena::Equip(0, "Blaster", 42); });
    const Enemy enemy = game.Stand(8);
    game.AimAt(enemy->bodyPart->Position());
    game.PullTrigger(true);
    IEnemyTarget* prism = nullptr;
    // Goes through all skills and asks each whether it can also be a target, as the prism is known
    // here only by that interface.
    const auto find = [&] {
        for (const auto& skill : engine::FindAll<BaseSkill>())
            if (auto* found = dynamic_cast<IEnemyTarget*>(skill.Get())) prism = found;
        return prism != nullptr;
    };
    game.RunUntil(find, "the prism", 5);
    // Stops the gun, so that the blows counted below are those of the loop.
    game.PullTrigger(false);
    EXPECT_FALSE(prism->IsMain());
    // Checked before each blow, so the prism must still stand after nine and be broken by the
    // tenth. The damage of 0.1 is so small that the number of blows has to decide, not their
    // strength.
    for (int blow = 0; blow < 10; ++blow) {
        EXPECT_FALSE(prism->isDead());
        prism->BeHit(0.1, enemy->GetZombieType(), enemy.Get());
    }
    EXPECT_TRUE(prism->isDead());
}

}  // namespace
