// The skills that throw, drop and set things down, each set off in a real battle.
#include <gtest/gtest.h>

#include "engine/audio/sound_source.h"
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

// ---- Holds and pauses

struct HoldingSkin {
    const char* gun;
    int index;
    DamageType kind;
};
// GoogleTest finds this by argument-dependent lookup and names the skill in a failure; without it
// the struct would be printed as raw bytes.
void PrintTo(const HoldingSkin& skin, std::ostream* out) { *out << engine::ToText(skin.kind); }

class ThrownHolds : public testing::TestWithParam<HoldingSkin> {};

// Goes through three stages on one enemy: the hold and its damage stop with the clock, neither
// follows him into his next life, and a new throw can hold him again there.
TEST_P(ThrownHolds, StandStillInAPauseAndEndWithALife) {
    const auto& [gun, index, kind] = GetParam();
    SkillBattle game(gun, index, kind);
    const Enemy enemy = game.Stand(9), other = game.Stand(9, 6.5f);  // some come to no one alone
    // Either sign counts, as the skills in the list differ in how they hold. It reads the state
    // anew on each call, so it serves as a condition to wait for and as a check.
    const auto isHeld = [&] { return enemy->beingFrozen || Holds::Has(*enemy, Hold::Slow); };
    game.SetOff(*enemy);
    game.RunUntil(isHeld, "the hold", 5);
    // Read only once the hold has begun. After the pause the total must be exactly the same, so a
    // single tick of damage that ignores the time scale fails the test.
    const double taken = game.Taken(*enemy);
    TimeScaleManager::SetTimeScale(0);
    game.Run(8);
    TimeScaleManager::ResumeTimeScale();
    EXPECT_EQ(game.Taken(*enemy), taken);
    EXPECT_TRUE(isHeld());

    // The same enemy object dies and enters again. Full health four seconds later shows that no
    // damage over time was carried over along with the hold.
    game.Hit(*enemy, ZombiePart::Head, 1e9);
    game.WaitUntilGone(*enemy);
    game.EnterAgain(*enemy, 1, 30);
    game.Run(4);
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(enemy->CurTotalHP(), enemy->TotalHP());

    // Both are put back 6.5 apart, as at the start, since he has had time to move and the skill
    // may need the second one near.
    SkillBattle::Hold(*enemy, enemy->Position());
    SkillBattle::Hold(*other, enemy->Position() + Vec3{6.5f, 0, 0});
    game.SetOff(*enemy);
    game.RunUntil(isHeld, "a hold in his next life", 5);
}

// The last argument makes the kind the name of each test, so a kind may stand in the list only
// once and its text must be a valid test name.
INSTANTIATE_TEST_SUITE_P(Each, ThrownHolds,
                         testing::Values(HoldingSkin{"M1911", 79, FrostNova},
                                         HoldingSkin{"Blaster", 83, PoisonIvy},
                                         HoldingSkin{"XM1014", 73, Butcher},
                                         HoldingSkin{"M4A1", 87, Snowflake}),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

// Two throws overlap, 1.5 s apart. The end of the first must not lift the stun that the second
// still keeps up.
TEST(ThrownThings, LetGoWhenTheLastOfThemDoes) {
    SkillBattle game("M1911", 79, FrostNova);
    const Enemy enemy = game.Stand(9);
    game.Stand(9, 6.5f);  // it comes to no one alone
    game.SetOff(*enemy);
    game.Run(1.5f);
    game.SetOff(*enemy);
    game.Run(3.5f);  // the first one's ice has burst
    // Five seconds after the first throw and 3.5 s after the second, so this stun is owed to the
    // second alone. One second later it too has let go, and only the slowness is left.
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
    // The cold has to come alone at first. Without this check a skill that froze at once would
    // pass as well.
    EXPECT_FALSE(enemy->beingFrozen);
    game.RunUntil([&] { return enemy->beingFrozen; }, "the ice", 15);
}

// ---- What is heard of them

// Seconds into a clip at which it is loudest.
float ThudOf(const engine::SoundClip& clip) {
    const auto samples = clip.Samples();
    // Compared by absolute value, as a deep trough is as loud as a high peak. The index divided by
    // the rate gives seconds: sample 22050 at a rate of 44100 is 0.5.
    const auto loudest = std::ranges::max_element(samples, {}, [](int sample) { return std::abs(sample); });
    return static_cast<float>(loudest - samples.begin()) / static_cast<float>(clip.Rate());
}

TEST(ThrownThings, ThudAsTheyLand) {
    // Only the first row has to name the tuple; the others take its type. The last entry is the
    // end of the clip's path.
    for (const auto& [gun, index, kind, clip] : {std::tuple{"Magnum", 74, ChaosDemonRework, "Rockfall"},
                                                 {"AC12", 84, PokerRework, "CardDrop"},
                                                 {"M1911", 79, FrostNova, "Nova"}}) {
        SkillBattle game(gun, index, kind);
        const Enemy enemy = game.Stand(12);
        game.Stand(12, 3);
        game.SetOff(*enemy);
        float heard = 0;
        // Notes the first moment at which a matching clip has played up to its loudest point. Zero
        // means not heard yet, so later sources can't overwrite the time, and from then on it
        // returns true.
        const auto listen = [&] {
            for (const auto& source : engine::FindAll<engine::SoundSource>())
                if (heard == 0 && source->IsPlaying() && source->Clip()->Path().ends_with(clip) &&
                    source->PlayTime() >= ThudOf(*source->Clip()))
                    heard = engine::Time::Now();
            return heard > 0;
        };
        double before = 0;
        // Calls listen as well, because the thud may come shortly before the blow. The exchange
        // keeps the last total, so only the gain since the last check counts: 10 to 11 is no blow,
        // 11 to 16 is one.
        const auto lands = [&] {
            listen();
            const double taken = game.Taken(*enemy);
            return taken - std::exchange(before, taken) > 2;  // a fire does less
        };
        game.RunUntil(lands, "the first blow", 8);
        const float landed = engine::Time::Now();
        game.RunUntil(listen, "the thud", 3);
        // The thud may be early or late by a tenth of a second.
        EXPECT_NEAR(heard, landed, 0.1f) << gun;
    }
}

// ---- Where they go

TEST(ThrownThings, KeepFallingWhereTheFirstOneDied) {
    SkillBattle game("M4A1", 87, Snowflake);
    const Enemy enemy = game.Stand(12);
    // Kept before he is killed, as the flakes are measured against the spot where he stood and not
    // against wherever his object is later.
    const Vec3 place = enemy->Position();
    game.SetOff(*enemy);
    game.Hit(*enemy, ZombiePart::Head, 1e9);
    game.WaitUntilGone(*enemy);
    game.Run(0.6f);
    const auto flakes = SkillBattle::Out();
    EXPECT_GT(flakes.size(), 3u);
    // Height is left out by flattening both points, since the flakes are still on their way down.
    for (const auto& flake : flakes) EXPECT_LT(Distance(flake->Position().Flat(), place.Flat()), 6);
}

TEST(ThrownThings, SpreadOverTheCrowd) {
    // The last two fields are how long the skill runs before the count, and how many of the eight
    // must be hurt by then at the least.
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
        // Two rows of four. The whole division picks the row and the remainder the column: number
        // 6 stands at 10 and 3.2 * 2 - 4.8 = 1.6 to the side.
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
    // A smaller fireRate is a faster gun, so half of it is double speed.
    const int pace = gun.fireRate;
    game.SetOff(*enemy);
    game.Run(2);
    EXPECT_EQ(gun.fireRate, pace / 2);
    game.SetOff(*enemy);
    // Puts a reload into the boosted time, which must leave the pace as it is.
    game.Player().bulletController->SetBullets(1);
    gun.DoReload();
    // Now 12.5 s after the first call and 10.5 s after the second. The pace must still be halved;
    // two seconds later the second phoenix is gone too and the old pace is back.
    game.Run(10.5f);  // the first one is gone
    EXPECT_EQ(gun.fireRate, pace / 2);
    game.Run(2);
    EXPECT_EQ(gun.fireRate, pace);
    game.SetOff(*enemy);
    // The end of the battle must give the pace back at once, without waiting for the phoenix to
    // run out.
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
    // Set off again while the first prism is out: there must still be one, not two.
    game.SetOff(*enemy);
    EXPECT_EQ(SkillBattle::Out().size(), 1u);
    // The wave is what ends the prism here, and it has 2.3 s to go away.
    DSystem::Events().HandleEvent(WaveEvent{});
    game.Run(2.3f);
    EXPECT_TRUE(SkillBattle::Out().empty());
}

}  // namespace
