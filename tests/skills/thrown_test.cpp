// The skills that throw, drop and set things down, each set off in a real battle.
#include <gtest/gtest.h>

#include <array>

#include "engine/text/text.h"
#include "game/events/wave_event.h"
#include "game/time_scale_manager.h"
#include "skills/ammunition/ammo_debuffs.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using engine::Vec3;
using test::SkillBattle;
using Enemy = test::Arena::Enemy;
using enum DamageType;

// ---- What one trigger does to a single enemy who stands still, in each tier, in multiples of the hit that
// has set it off. The third tier is the one that is played.

struct Worth {
    const char* gun;
    int skin;
    DamageType kind;
    std::array<double, 3> tiers;
    double tolerance = 0.1;  // some throw by chance
    float seconds = 0;       // of one that goes on by itself
};
void PrintTo(const Worth& worth, std::ostream* out) { *out << engine::ToText(worth.kind); }

const Worth kWorths[] = {{"MP5", 70, FallingStar, {5, 55, 222}},
                         {"M3S90", 71, Battlefury, {13, 38, 70}},
                         {"M3S90", 72, BeerRushRework, {14, 24, 34}},
                         {"XM1014", 73, Butcher, {18, 50, 100}},
                         {"Magnum", 74, ChaosDemonRework, {5, 21, 26}, 0.25},
                         {"Laser", 75, ChaosRealms, {5, 15, 31}, 0.3},
                         {"MGL", 76, DevilIncarnation, {2, 6, 6}},
                         {"AK47", 77, DragoonLore, {32, 97, 195}},
                         {"M249", 78, Dreadway, {6, 33, 36}, 0.2, 6.4f},
                         {"M1911", 79, FrostNova, {14, 14, 10}},
                         {"P90", 80, Muertos, {90, 500, 700}, 0.7},
                         {"M4A1", 81, NewDawn, {121, 232, 351}},
                         {"P90", 82, Nightshade, {3, 6, 9}, 0.4, 6.4f},
                         {"Blaster", 83, PoisonIvy, {9, 11, 16}},
                         {"AC12", 84, PokerRework, {25, 47, 80}},
                         {"XM1014", 85, RisingPhoenixRework, {10, 110, 120}},
                         {"AK47", 86, Sandstorm, {5, 10, 17}},
                         {"M4A1", 87, Snowflake, {35, 110, 320}, 0.6},
                         {"MP5", 88, SoccerFever, {13, 15, 15}, 0.9, 12}};

class ThrownSkills : public testing::TestWithParam<Worth> {};

TEST_P(ThrownSkills, AreWorthWhatTheirRecordsSayInEachTier) {
    const Worth& worth = GetParam();
    SkillBattle game(worth.gun, worth.skin, worth.kind);
    const Enemy enemy = game.Stand(9);
    const Vec3 place = enemy->Position();
    for (std::size_t tier = 0; tier < 3; ++tier) {
        SkillManager::PlayedTier() = static_cast<int>(tier);
        SkillBattle::Hold(*enemy, place);
        game.AimAt(enemy->bodyPart->Position());
        game.SetOff(*enemy);
        if (worth.seconds > 0)
            game.Run(worth.seconds);
        else
            game.RunUntil([] { return SkillBattle::Out().empty() && Holds::Count() == 0; }, "its end", 70);
        EXPECT_NEAR(game.Taken(*enemy), worth.tiers[tier], worth.tiers[tier] * worth.tolerance + 1)
            << "tier " << tier;
    }
    DSystem::instance()->endBattle = true;
    game.Run(0.2f);
    EXPECT_TRUE(SkillBattle::Out().empty());
    EXPECT_EQ(Holds::Count(), 0u);
}

INSTANTIATE_TEST_SUITE_P(Each, ThrownSkills, testing::ValuesIn(kWorths),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

// ---- Holds and pauses

struct HoldingSkin {
    const char* gun;
    int index;
    DamageType kind;
};
void PrintTo(const HoldingSkin& skin, std::ostream* out) { *out << engine::ToText(skin.kind); }

class ThrownHolds : public testing::TestWithParam<HoldingSkin> {};

TEST_P(ThrownHolds, StandStillInAPauseAndEndWithALife) {
    const auto& [gun, index, kind] = GetParam();
    SkillBattle game(gun, index, kind);
    const Enemy enemy = game.Stand(9);
    const auto isHeld = [&] { return enemy->beingFrozen || enemy->beingSlow; };
    game.SetOff(*enemy);
    game.RunUntil(isHeld, "the hold", 5);
    const double taken = game.Taken(*enemy);
    TimeScaleManager::SetTimeScale(0);
    game.Run(8);
    TimeScaleManager::ResumeTimeScale();
    EXPECT_EQ(game.Taken(*enemy), taken);
    EXPECT_TRUE(isHeld());

    game.Hit(*enemy, ZombiePart::Head, 1e9);
    game.WaitUntilGone(*enemy);
    game.EnterAgain(*enemy, 1, 30);
    game.Run(4);
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(enemy->CurTotalHP(), enemy->TotalHP());

    SkillBattle::Hold(*enemy, enemy->Position());
    game.SetOff(*enemy);
    game.RunUntil(isHeld, "a hold in his next life", 5);
}

INSTANTIATE_TEST_SUITE_P(Each, ThrownHolds,
                         testing::Values(HoldingSkin{"M1911", 79, FrostNova},
                                         HoldingSkin{"Blaster", 83, PoisonIvy},
                                         HoldingSkin{"XM1014", 73, Butcher},
                                         HoldingSkin{"M4A1", 87, Snowflake}),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

TEST(ThrownThings, LetGoWhenTheLastOfThemDoes) {
    SkillBattle game("M1911", 79, FrostNova);
    const Enemy enemy = game.Stand(9);
    game.SetOff(*enemy);
    game.Run(1.5f);
    game.SetOff(*enemy);
    game.Run(3.5f);  // the first one's ice has burst
    EXPECT_TRUE(Holds::Has(*enemy, Hold::Stun));
    game.Run(1);
    EXPECT_FALSE(Holds::Has(*enemy, Hold::Stun));
    EXPECT_TRUE(Holds::Has(*enemy, Hold::Slow));
}

TEST(ThrownThings, FreezeWhoeverIsStillColdFromThem) {
    SkillBattle game("M4A1", 87, Snowflake);
    const Enemy enemy = game.Stand(9);
    game.SetOff(*enemy);
    game.RunUntil([&] { return Holds::Has(*enemy, Hold::Slow); }, "the cold", 5);
    EXPECT_FALSE(enemy->beingFrozen);
    game.RunUntil([&] { return enemy->beingFrozen; }, "the ice", 15);
}

// ---- Where they go

TEST(ThrownThings, KeepFallingWhereTheFirstOneDied) {
    SkillBattle game("M4A1", 87, Snowflake);
    const Enemy enemy = game.Stand(12);
    const Vec3 place = enemy->Position();
    game.SetOff(*enemy);
    game.Hit(*enemy, ZombiePart::Head, 1e9);
    game.WaitUntilGone(*enemy);
    game.Run(0.6f);
    const auto flakes = SkillBattle::Out();
    EXPECT_GT(flakes.size(), 3u);
    for (const auto& flake : flakes) EXPECT_LT(Distance(flake->Position().Flat(), place.Flat()), 6);
}

TEST(ThrownThings, SpreadOverTheCrowd) {
    struct {
        const char* gun;
        int skin;
        DamageType kind;
        float seconds;
        int reaches;
    } const cases[] = {
        {"P90", 80, Muertos, 4, 8}, {"MP5", 88, SoccerFever, 6, 2}, {"P90", 82, Nightshade, 5, 7}};
    for (const auto& one : cases) {
        SCOPED_TRACE(engine::ToText(one.kind));
        SkillBattle game(one.gun, one.skin, one.kind);
        std::vector<Enemy> crowd;
        for (int i = 0; i < 8; ++i)
            crowd.push_back(
                game.Stand(8 + 2 * static_cast<float>(i / 4), 3.2f * static_cast<float>(i % 4) - 4.8f));
        game.SetOff(*crowd[0]);
        game.Run(one.seconds);
        const auto isHurt = [&](const Enemy& enemy) { return game.Taken(*enemy) > 0; };
        EXPECT_GE(std::ranges::count_if(crowd, isHurt), one.reaches);
        EXPECT_LE(SkillBattle::Out().size(), 20u);
    }
}

// ---- The phoenix's gift

TEST(ThrownThings, TheGunIsFastUntilTheLastPhoenixIsGone) {
    SkillBattle game("XM1014", 85, RisingPhoenixRework);
    const Enemy enemy = game.Stand(9);
    GunController& gun = game.Gun();
    const int pace = gun.fireRate;
    game.SetOff(*enemy);
    game.Run(2);
    EXPECT_EQ(gun.fireRate, pace / 2);
    game.SetOff(*enemy);
    game.Player().bulletController->SetBullets(1);
    gun.DoReload();
    game.Run(10.5f);  // the first one is gone
    EXPECT_EQ(gun.fireRate, pace / 2);
    game.Run(2);
    EXPECT_EQ(gun.fireRate, pace);
    game.SetOff(*enemy);
    DSystem::instance()->endBattle = true;
    game.Run(0.2f);
    EXPECT_EQ(gun.fireRate, pace);
}

// ---- The prism

TEST(ThrownThings, ThePrismPutsEachAmmunitionOnSomebodyUntilAWaveComes) {
    using enum SpecialBulletType;
    SkillBattle game("Laser", 89, SUGRework);
    const Enemy enemy = game.Stand(12);
    game.SetOff(*enemy);
    game.Run(0.9f);
    EXPECT_EQ(game.Taken(*enemy), 0);
    game.Run(1);
    for (const SpecialBulletType kind : {Incendiary, Cryo, Corrosive, Electric, Doom})
        EXPECT_TRUE(AmmoDebuffs::HasZombies(kind, enemy.Get())) << engine::ToText(kind);
    game.SetOff(*enemy);
    EXPECT_EQ(SkillBattle::Out().size(), 1u);
    DSystem::Events().HandleEvent(WaveEvent{});
    game.Run(2.3f);
    EXPECT_TRUE(SkillBattle::Out().empty());
}

}  // namespace
