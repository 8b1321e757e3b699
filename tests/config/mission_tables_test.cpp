#include <gmock/gmock.h>

#include "config/tables/battles/config_mission.h"
#include "engine/test/game.h"

namespace {

using Orvale::ConfigMission, Orvale::ConfigMissionRecord;
using testing::ElementsAre, testing::IsEmpty;

struct Row {
    int id, mission, wave, zombie;
    float waits = 0;
    int isBonus = 0;
};

class MissionTable : public testing::Test {
protected:
    engine::test::Game game;
    ConfigMission table;

    void Load(const std::vector<Row>& rows) {
        std::string text = "header\n";
        for (const Row& row : rows)
            text += std::to_string(row.id) + "\t" + std::to_string(row.mission) + "\t" +
                    std::to_string(row.wave) + "\t\t" + std::to_string(row.zombie) + "\t\t\t\t" +
                    std::to_string(row.waits) + "\t\t\t\t\t\t\t" + std::to_string(row.isBonus) + "\n";
        table.LoadFromString(text);
    }
    // A mission with one zombie in each of these blocks of five waves; its id is its first wave.
    void LoadBlocks(const std::vector<int>& firstWaves) {
        std::vector<Row> rows;
        for (const int wave : firstWaves) {
            rows.push_back({wave, wave, wave, 1});
            rows.push_back({wave, wave, wave + 4, 1});
        }
        Load(rows);
    }
};

template <class Rows>
std::vector<int> IdsOf(const Rows& rows) {
    std::vector<int> ids;
    for (const auto* row : rows) ids.push_back(row->ID);
    return ids;
}

std::vector<int> WavesOf(const std::vector<ConfigMissionRecord>& rows) {
    std::vector<int> waves;
    for (const auto& row : rows) waves.push_back(row.Wave);
    return waves;
}

TEST_F(MissionTable, TellsZombiesCratesAndEggsApart) {
    Load({{1, 7, 1, 64999},
          {2, 7, 1, 65000},
          {3, 7, 1, 65299},
          {4, 7, 1, 65300},
          {5, 7, 1, 99999},
          {6, 7, 2, 100000},
          {7, 8, 1, 65000}});
    EXPECT_THAT(IdsOf(table.GetConfigByMission(7)), ElementsAre(1, 6));
    EXPECT_THAT(IdsOf(table.GetCrateConfigByMission(7)), ElementsAre(2, 3));
    EXPECT_THAT(IdsOf(table.GetEggConfigByMission(7)), ElementsAre(4, 5));
    EXPECT_EQ(table.GetNumberWaveByMission(7), 2);
    EXPECT_THAT(table.GetConfigByMission(8), IsEmpty());
    EXPECT_THAT(IdsOf(table.GetAllConfigByMission(8)), ElementsAre(7));
    EXPECT_EQ(table.GetNumberWaveByMission(8), 0);
}

TEST_F(MissionTable, SortsByWaveThenWaitingTimeThenFileOrder) {
    Load({{1, 7, 2, 1, 0}, {2, 7, 1, 1, 5}, {3, 7, 1, 1, 2}, {4, 7, 1, 1, 5}, {5, 7, 1, 1, 2}});
    EXPECT_THAT(IdsOf(table.GetConfigByMission(7)), ElementsAre(3, 5, 2, 4, 1));
}

TEST_F(MissionTable, ListsTheObjectsOfAMissionsFirstBlock) {
    Load({{1, 6, 1, 9}, {2, 7, 1, 3}, {3, 7, 1, 65000}, {4, 7, 1, 3}, {5, 8, 1, 5}, {6, 7, 1, 4}});
    EXPECT_THAT(table.GetAllZombieId(7), ElementsAre(3, 65000));
}

TEST_F(MissionTable, ARowsTurnComesWithItsWaveAndTime) {
    ConfigMissionRecord row;
    row.Wave = 3;
    row.timeWaitingSpawn = 2;
    game.Run(1);
    EXPECT_TRUE(row.CheckSpawn(4, 100));
    EXPECT_FALSE(row.CheckSpawn(2, 0));
    EXPECT_FALSE(row.CheckSpawn(3, 0));
    game.Run(1.1f);
    EXPECT_TRUE(row.CheckSpawn(3, 0));
}

TEST_F(MissionTable, EndlessMissionsGoOnBeyondTheWrittenWaves) {
    LoadBlocks({31, 36, 41, 46});
    const struct {
        int from;
        std::vector<int> waves;
    } cases[] = {{41, {41, 45}}, {45, {41, 45}}, {46, {46, 50}}, {71, {71, 75}}, {21, {21, 25}}};
    for (const auto& [from, waves] : cases) {
        int mission = 0;
        EXPECT_EQ(WavesOf(table.GetConfigEndlessMission(from, from, mission)), waves) << from;
        EXPECT_NE(mission, 46) << from;  // lies behind the last block that is drawn
    }
}

TEST_F(MissionTable, EndlessMissionsDrawOnlyBlocksThatHaveOne) {
    int mission = -1;
    LoadBlocks({41});
    for (int i = 0; i < 20; ++i) {
        table.GetConfigEndlessMission(46, 50, mission);
        EXPECT_EQ(mission, 41);
    }
    LoadBlocks({1});
    EXPECT_THAT(table.GetConfigEndlessMission(46, 50, mission), IsEmpty());
    EXPECT_EQ(mission, 0);
}

TEST_F(MissionTable, ArMissionsKeepTheirBonusWaves) {
    Load({{1, 1, 16, 1}, {2, 1, 18, 1, 0, 1}});
    int mission = 0;
    EXPECT_THAT(WavesOf(table.GetConfigARMission(16, 20, mission)), ElementsAre(16, 18));
    EXPECT_TRUE(table.IsBonusWave(18));
    EXPECT_THAT(WavesOf(table.GetConfigARMission(31, 35, mission)), ElementsAre(31, 33));
    EXPECT_EQ(table.waveARoffset, 15);
    EXPECT_TRUE(table.IsBonusWave(33));
    EXPECT_FALSE(table.IsBonusWave(31));
}

}  // namespace
