/*
 * Checks the tables that place things in a scene: where the player stands, how the light turns
 * there, and where gifts and objects appear. Stand points are looked up directly. Random places
 * are drawn in rounds, and the tables remember between calls what they have given out, so the
 * order of the draws matters.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/tables/battles/config_player_position.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "unused/config/tables/battles/config_environment.h"

namespace {

using testing::ElementsAre;

TEST(SceneTables, StandPointsCanTurnTheLight) {
    // Three parts are needed to turn the light, and a part that is no number counts as 0. With
    // fewer parts the flag is false and the angles stay zero.
    const struct {
        std::string text;
        bool isTurned;
        engine::Vec3 angles;
    } cases[] = {{"50;-30;0", true, {50, -30, 0}},
                 {"10;abc;30", true, {10, 0, 30}},
                 {"10;20", false, {}},
                 {"", false, {}}};
    for (const auto& [text, isTurned, angles] : cases) {
        const auto light = Orvale::ConfigPlayerPositionRecord{.LightRot = text}.GetModifiedLightRot();
        EXPECT_EQ(light.first, isTurned) << text;
        EXPECT_EQ(light.second, angles) << text;
    }
}

TEST(SceneTables, AskingTwiceForASceneGivesItsStandPointsTwice) {
    Orvale::ConfigPlayerPosition table;
    const std::string rest = "\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t\n";
    table.LoadFromString("header\n1\t3" + rest + "2\t5" + rest + "3\t3" + rest);
    std::vector<int> ids;
    // The rows are walked once, and each is added for every id that matches. So the repeats stand
    // side by side, 1, 1, 3, 3, and not 1, 3, 1, 3. Scene 4 has no row and adds nothing.
    for (const auto* row : table.GetConfigBySceneIds(std::array{3, 3, 4})) ids.push_back(row->PlayerPosId);
    EXPECT_THAT(ids, ElementsAre(1, 1, 3, 3));
}

// Draws until a scene's places must come again, twice.
template <class Table>
void ExpectRounds(Table& table, int scene, std::size_t places, int lastOfFirstRound) {
    for (int round = 0; round < 2; ++round) {
        std::set<int> drawn;
        int last = 0;
        // A place that came twice in a round would leave the set smaller than the number of draws.
        for (std::size_t i = 0; i < places; ++i) drawn.insert(last = table.GetRadomPosition(scene)->ID);
        EXPECT_EQ(drawn.size(), places);
        EXPECT_EQ(last, lastOfFirstRound);
    }
}

TEST(SceneTables, RandomPlacesComeOnceEachRound) {
    engine::test::Game game;
    game.Add<Orvale::DSystem>();
    Orvale::ConfigGiftPosition gifts;
    gifts.LoadFromString("header\n1\t3\t0\t0\t0\n2\t3\t1\t0\t0\n3\t3\t2\t0\t0\n4\t8\t2\t0\t0\n");
    ExpectRounds(gifts, 3, 3, 3);
    EXPECT_EQ(gifts.GetRadomPosition(8)->ID, 4);
    EXPECT_EQ(gifts.GetRadomPosition(9), nullptr);

    Orvale::ConfigEnvironmentPosition things;  // rows 1 and 2 share their place
    // Two rows at one place make a single stop in the round, so three rows give two places.
    things.LoadFromString("header\n1\t3\t0\t0\t0\t1\n2\t3\t0\t0\t0\t2\n3\t3\t2\t0\t0\t7\n");
    ExpectRounds(things, 3, 2, 3);
    EXPECT_EQ(things.records[1]->typeEnviroment, Orvale::eEnvironment::EventObject);
    EXPECT_EQ(things.records[2]->typeEnviroment, Orvale::eEnvironment::FuelTank);
}

}  // namespace
