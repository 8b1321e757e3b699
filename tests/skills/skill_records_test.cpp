// What one trigger of a skill does to a single enemy who stands still, in each of its records, in multiples
// of the hit that has set it off. The third record is the one that is played.
#include <gtest/gtest.h>

#include <array>

#include "engine/text/text.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using test::SkillBattle;
using enum DamageType;

// The expected values are multiples of the hit, one for each record; the test adds its own slack
// to them.
struct Worth {
    const char* gun;
    int skin;
    DamageType kind;
    std::array<double, 3> records;
    // A share of the expected value; it has to be larger where chance decides more.
    double tolerance = 0.12;  // some throw by chance
    // 0 means that the test waits until all is over, which would not come by itself with one that
    // stays.
    float seconds = 0;        // of one that goes on by itself
};
void PrintTo(const Worth& worth, std::ostream* out) { *out << engine::ToText(worth.kind); }

const Worth kWorths[] = {{"M4A1", 60, Entropic, {36, 72, 84}},
                         {"Blaster", 60, Phosgene, {4.4, 6.8, 23.2}},
                         {"Laser", 60, CosmicRay, {4.8, 8.8, 30.8}},
                         {"MP5", 60, Cupid, {72, 97, 205}},
                         {"Magnum", 60, Porcelain, {4, 13, 70}, 0.3},
                         {"AK47", 60, CyberCube, {28, 43, 135}},
                         {"P90", 60, InfernosWrath, {6.4, 38, 98}, 0.6},
                         {"XM1014", 60, Prometheus, {4, 10, 30}, 1},
                         {"M249", 60, PumpkinSmash, {10, 40, 260}},
                         {"M3S90", 60, Selene, {40, 60, 76}},
                         {"M1911", 60, SpookyClown, {4, 10, 22.8}},
                         {"MP5", 70, FallingStar, {5, 55, 222}},
                         {"M3S90", 71, Battlefury, {5.2, 15.2, 28}},
                         {"M3S90", 72, BeerRushRework, {14, 24, 34}},
                         {"XM1014", 73, Butcher, {18, 50, 100}},
                         {"Magnum", 74, ChaosDemonRework, {5, 21, 26}, 0.25},
                         {"Laser", 75, ChaosRealms, {5, 15, 31}, 0.3},
                         {"MGL", 76, DevilIncarnation, {1.2, 3.6, 3.6}},
                         {"AK47", 77, DragoonLore, {12.8, 38.8, 78}},
                         {"M249", 78, Dreadway, {6, 33, 36}, 0.2, 6.4f},
                         {"M1911", 79, FrostNova, {14, 14, 10}},
                         {"P90", 80, Muertos, {90, 500, 700}, 0.7},
                         {"M4A1", 81, NewDawn, {121, 232, 351}},
                         {"P90", 82, Nightshade, {3, 6, 9}, 0.4, 6.4f},
                         {"Blaster", 83, PoisonIvy, {5.4, 6, 8.5}},
                         {"AC12", 84, PokerRework, {25, 47, 80}},
                         {"XM1014", 85, RisingPhoenixRework, {10, 110, 120}},
                         {"AK47", 86, Sandstorm, {5, 10, 17}},
                         {"M4A1", 87, Snowflake, {14, 44, 128}, 0.6},
                         {"MP5", 88, SoccerFever, {13, 15, 15}, 0.9, 12}};

class SkillRecords : public testing::TestWithParam<Worth> {};

TEST_P(SkillRecords, AreWorthWhatTheySay) {
    const Worth& worth = GetParam();
    SkillBattle game(worth.gun, worth.skin, worth.kind);
    const auto enemy = game.Stand(9);
    if (worth.kind == FrostNova || worth.kind == PoisonIvy) game.Stand(9, 6.5f);  // they come to no one alone
    // Noted once, before a skill can drag him off; Hold puts him back here for each record.
    const engine::Vec3 place = enemy->Position();
    // The three records share one battle and one enemy, so each has to run its course before the
    // next is set off.
    for (std::size_t record = 0; record < worth.records.size(); ++record) {
        // Gives back a reference to a shared setting. The loop leaves it at 2, the record that is
        // played.
        SkillManager::PlayedTier() = static_cast<int>(record);
        SkillBattle::Hold(*enemy, place);
        game.AimAt(enemy->bodyPart->Position());
        game.SetOff(*enemy);
        if (worth.seconds > 0)
            game.Run(worth.seconds);
        else
            game.RunUntilAllIsOver();
        const double expected = worth.records[record];
        // One whole hit is added to the share: 36 with 0.12 may be off by 5.32, and 1.2 by 1.14
        // instead of 0.14.
        EXPECT_NEAR(game.Taken(*enemy), expected, expected * worth.tolerance + 1) << "record " << record;
    }
    // Those that go on by themselves may still be out here. The end of the battle must clear them
    // within 0.2 seconds, and leave no enemy held.
    DSystem::instance()->endBattle = true;
    game.Run(0.2f);
    EXPECT_TRUE(SkillBattle::Out().empty());
    EXPECT_EQ(Holds::Count(), 0u);
}

// The name is the kind alone, without gun or skin, so two rows of one kind would clash.
INSTANTIATE_TEST_SUITE_P(Each, SkillRecords, testing::ValuesIn(kWorths),
                         [](const auto& info) { return engine::ToText(info.param.kind); });

}  // namespace
