// What a skill does when it is set off again while the first one still runs.
#include <gtest/gtest.h>

#include <map>

#include "engine/text/text.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using enum DamageType;

// The test tells them apart by two signs: how many things of each type are out, and whether
// TimesOff has risen for those that were out before.
enum class Again {
    Adds,    // another one beside it
    Anew,    // it ends, and begins where the enemy was hit now
    GoesOn,  // it stays as it is, at most with new damage
};

struct Case {
    DamageType kind;
    const char* gun;
    int skin;
    Again again;
};
// The test library finds this by the type of its argument and prints the name of the kind in place
// of raw bytes.
void PrintTo(const Case& one, std::ostream* out) { *out << engine::ToText(one.kind); }

const Case kCases[] = {{MonkeyKing, "AK47", 40, Again::Adds},
                       {Megalodon, "AC12", 40, Again::Adds},
                       {MechinaryCrash, "M249", 40, Again::Adds},
                       {SerpentsGaze, "Magnum", 41, Again::Adds},
                       {Slasher, "M4A1", 41, Again::Adds},
                       {WarHowl, "M4A1", 40, Again::Adds},
                       {Telekinesis, "MP5", 40, Again::Adds},
                       {MeteorRain, "MGL", 40, Again::Adds},
                       {RockStar, "MP5", 42, Again::Adds},
                       {TempestWrath, "Laser", 41, Again::Adds},
                       {AncientCurses, "M3S90", 40, Again::Adds},
                       {Necromancer, "M1911", 40, Again::Anew},
                       {NewYearResolution, "MP5", 41, Again::Anew},
                       {PlagueChain, "M3S90", 42, Again::Anew},
                       {ScorchedEarth, "AK47", 41, Again::Anew},
                       {PulseCannon, "Blaster", 40, Again::Anew},
                       {PotOfGold, "M1911", 41, Again::Anew},
                       {Thunderstruck, "M249", 41, Again::Anew},
                       {PlasmaFlare, "Blaster", 41, Again::Anew},
                       {SweetEmbrace, "XM1014", 43, Again::Anew},
                       {RoyalRoar, "P90", 40, Again::GoesOn},
                       {Prisma, "Laser", 40, Again::GoesOn},
                       {SwordMaster, "AC12", 41, Again::GoesOn},
                       {SummonChief, "P90", 41, Again::GoesOn},
                       {ExplosiveTouch, "Magnum", 40, Again::GoesOn},
                       {FallingStar, "MP5", 70, Again::Adds},
                       {Battlefury, "M3S90", 71, Again::Adds},
                       {BeerRushRework, "M3S90", 72, Again::Adds},
                       {Butcher, "XM1014", 73, Again::Adds},
                       {ChaosRealms, "Laser", 75, Again::Adds},
                       {DevilIncarnation, "MGL", 76, Again::Adds},
                       {DragoonLore, "AK47", 77, Again::Adds},
                       {FrostNova, "M1911", 79, Again::Adds},
                       {NewDawn, "M4A1", 81, Again::Adds},
                       {PoisonIvy, "Blaster", 83, Again::Adds},
                       {PokerRework, "AC12", 84, Again::Adds},
                       {RisingPhoenixRework, "XM1014", 85, Again::Adds},
                       {Sandstorm, "AK47", 86, Again::Adds},
                       {Snowflake, "M4A1", 87, Again::Adds},
                       {Nightshade, "P90", 82, Again::GoesOn},
                       {SoccerFever, "MP5", 88, Again::GoesOn},
                       {SUGRework, "Laser", 89, Again::GoesOn}};

class SecondTrigger : public testing::TestWithParam<Case> {};

TEST_P(SecondTrigger, DoesWhatAPlayerExpects) {
    const Case& one = GetParam();
    test::SkillBattle game(one.gun, one.skin, one.kind);
    // Three metres to each side, so that it matters which of the two the second trigger is aimed
    // at.
    const auto first = game.Stand(12, -3), second = game.Stand(12, 3);
    game.Stand(13);  // within reach of both, as some come only where several stand
    using Counts = std::map<const engine::TypeInfo*, int>;
    const auto count = [] {
        Counts things;
        // Counted by the type the object really has, so a skill that sends out several types must
        // double or keep each of them.
        for (const auto& item : test::SkillBattle::Out()) ++things[&item->DynamicType()];
        return things;
    };
    game.SetOff(*first);
    const Counts before = count();
    // Taken before the second trigger. The key is the item itself, so the same ones are asked
    // again below, however many have joined them.
    std::map<engine::Ref<SkillItem>, std::uint32_t> timesOff;
    for (const auto& item : test::SkillBattle::Out()) timesOff[item] = item->Object().TimesOff();

    // Long enough for the first to get going, and short enough that what it sent out should still
    // run.
    game.Run(0.2f);
    game.SetOff(*second);
    // Not const, because looking up a type that has gone adds it with 0, which then differs from
    // what was expected.
    Counts now = count();
    // Two things of one type must become four when it adds, and remain two otherwise. A type that
    // comes out only with the second trigger is not compared.
    for (const auto& [type, things] : before)
        EXPECT_EQ(now[type], one.again == Again::Adds ? 2 * things : things);
    // Equal in both directions: with Anew each item from before must show a higher count, with the
    // other two none may.
    for (const auto& [item, times] : timesOff)
        EXPECT_EQ(item->Object().TimesOff() > times, one.again == Again::Anew);
}

// The kinds become the names of the tests, so a kind may stand in the table only once.
INSTANTIATE_TEST_SUITE_P(Each, SecondTrigger, testing::ValuesIn(kCases),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

}  // namespace
