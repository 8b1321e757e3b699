/*
 * Checks how the battle tables answer lookups: battles repeated beyond the written ones, spawn
 * points taken from level info, rows with negative ids, training pay, reward limits and headshot
 * gold. Most tests feed a small tab-separated text to a table and compare single fields.
 * LoopBattles instead puts three tables into a content bundle and asks the ConfigManager, because
 * a repeated battle is computed from all of them.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <limits>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_level_info.h"
#include "config/tables/battles/config_money_head_shot.h"
#include "config/tables/rewards/config_gift_reward_limit.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"
#include "unused/config/tables/guns/config_gun_train.h"

namespace {

using Orvale::BattleConfig, Orvale::ConfigBattle, Orvale::ConfigManager, Orvale::MissionType;
using testing::ElementsAre;

// The columns count by their tabs, so the empty ones must stay. The fixed 9 is the position, which
// the test about spawn points expects back for a battle that is not moved.
std::string BattleRow(int id, int difficulty, int money, double health, int mission = 0) {
    return std::to_string(id) + "\t" + std::to_string(difficulty) + "\t\t\t9\t" + std::to_string(money) +
           "\t\t\t\t\t\t" + std::to_string(mission) + "\t\t\t" + std::to_string(health) + "\t\t\t\n";
}

// Battles 1 to 6 are written; from 5 on, copies of 2 to 4 are played, and from 11 on of 1 to 2.
class LoopBattles : public testing::Test {
protected:
    engine::test::Game game;
    std::string battles = "header\n" + BattleRow(1, 1, 100, 1) + BattleRow(2, 2, 200, 2) +
                          BattleRow(3, 3, 300, 3) + BattleRow(4, 6, 400, 4) + BattleRow(5, 1, 500, 10) +
                          BattleRow(6, 1, 600, 12);
    // A row reads: number, first battle, growth per battle, first and last battle to copy, five
    // health factors and five cash factors by difficulty, and the divisor that turns health into
    // suggested power. So from battle 5 on, health grows by half each time and difficulty 3
    // triples it.
    std::string loops =
        "header\n"
        "1\t5\t0.5\t2\t4\t1\t2\t3\t4\t5\t1\t1\t1\t1\t1\t4\n"
        "2\t11\t0.25\t1\t2\t1\t1\t1\t1\t1\t2\t1\t1\t1\t1\t4\n";
    std::string pool = "0";

    // The bundle is made from the strings as they are now, so a test has to change pool or loops
    // before it calls this. The result is null for a battle that cannot be found.
    BattleConfig* Find(int id, bool asWritten = false) {
        Orvale::BundleUtil::binaryController() = std::make_shared<engine::ContentBundle>(
            "Test.qzobj",
            engine::ContentBundle::BytesByName{{"ConfigBattleUpBurningTown_4.43", battles},
                                               {"ConfigLoopMission", loops},
                                               {"ConfigPowerCalculate", "ID\tVal\nMission\t" + pool}});
        return ConfigManager::instance()->configBattle()->GetConfigByID(id, asWritten, MissionType::Normal);
    }
};

// Copies go round in turn: battle 8 is three after 5 and so copies 2 again, with health 2 * 10 *
// 1.5^3. The 10 is the written health of battle 5. Battle 11 copies 1, whose cash factor is 2 in
// the second row: 2108.8 * 11^0.45 is about 6204, doubled and rounded to hundreds 12400.
TEST_F(LoopBattles, RepeatWrittenOnes) {
    const struct {
        int id, money, difficulty;
        double health;
    } cases[] = {
        {4, 400, 6, 4},              // still as written
        {5, 4400, 2, 2 * 10},        // 2108.8 * 5^0.45 in hundreds
        {6, 4700, 3, 3 * 10 * 1.5},  //
        {7, 400, 6, 4},              // bonus battles keep what is written
        {8, 5400, 2, 2 * 10 * std::pow(1.5, 3)},
        {11, 12400, 1, 10 * std::pow(1.5, 5) * 1.25},  // goes on where the first segment ended
        {12, 6500, 2, 10 * std::pow(1.5, 5) * std::pow(1.25, 2)},
        {13, 13400, 1, 10 * std::pow(1.5, 5) * std::pow(1.25, 3)},
    };
    for (const auto& [id, money, difficulty, health] : cases) {
        const BattleConfig* battle = Find(id);
        EXPECT_EQ(battle->battleInfoID, id);
        EXPECT_EQ(battle->gamemoney, money) << id;
        EXPECT_EQ(battle->difficultInfo, difficulty) << id;
        EXPECT_DOUBLE_EQ(battle->biasHealthZombie, health) << id;
        // The 4 is the last column of both loop rows. The copied bonus battle 7 gets a suggested
        // power too, 4 / 4 = 1, though its health is not raised.
        EXPECT_DOUBLE_EQ(battle->SuggestPower, id < 5 ? 0 : health / 4) << id;
    }
    // Asked for as written, battle 6 gives its own 600 instead of the computed 4700, and battle 9,
    // which has no row, gives null.
    EXPECT_EQ(Find(6, true)->gamemoney, 600);
    EXPECT_EQ(Find(9, true), nullptr);
}

// With the pool on, growth no longer compounds at each battle. The values fit a doubling every two
// battles with a half step between: 10, 15, then 30 and 40 for battles 8 and 9, where compounding
// would give 33.75 and about 50.6.
TEST_F(LoopBattles, GrowInStepsWithAPool) {
    pool = "1";
    loops = "header\n1\t5\t0.5\t2\t4\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\n";
    EXPECT_DOUBLE_EQ(Find(5)->biasHealthZombie, 10);
    EXPECT_DOUBLE_EQ(Find(6)->biasHealthZombie, 10 * 1.5);
    EXPECT_DOUBLE_EQ(Find(8)->biasHealthZombie, 10 * 2 * 1.5);
    EXPECT_DOUBLE_EQ(Find(9)->biasHealthZombie, 10 * 4);
}

TEST_F(LoopBattles, InfiniteRewardsBecomeTheSmallestInteger) {
    // Battle 5 copies difficulty 2 and takes the factor 3e38, which goes beyond the range of a
    // float once multiplied by the base cash. Battle 6 takes 1e30, which stays finite but is far
    // above the largest int.
    loops = "header\n1\t5\t0.5\t2\t4\t1\t1\t1\t1\t1\t1\t3e38\t1e30\t1\t1\t1\n";
    EXPECT_EQ(Find(5)->gamemoney, std::numeric_limits<int>::min());
    EXPECT_EQ(Find(6)->gamemoney, std::numeric_limits<int>::max());  // too large, but finite
}

TEST(BattleTable, MissionsWithTheirOwnSpawnPointsMoveTheirBattles) {
    ConfigBattle table;
    table.LoadFromString("header\n" + BattleRow(1, 1, 0, 1, 12) + BattleRow(2, 1, 0, 1, 13) +
                         BattleRow(3, 1, 0, 1, 12));
    Orvale::ConfigLevelInfo levels;
    // Mission 12 has two rows and the first one counts, so its battles move to 40 and not to 41.
    // Mission 13 has none, so battle 2 keeps position 9 and version 0.
    levels.LoadFromString("header\n12\t\t\t\t\t40\t\n12\t\t\t\t\t41\t\n");
    table.TakeLevelInfo(levels);
    std::vector<int> places, versions;
    for (const BattleConfig* battle : table) {
        places.push_back(battle->idPosition);
        versions.push_back(battle->SpawnV2);
    }
    EXPECT_THAT(places, ElementsAre(40, 9, 40));
    EXPECT_THAT(versions, ElementsAre(2, 0, 2));
}

TEST(BattleTable, HandsOutNegativeRowsInTurn) {
    engine::test::Game game;
    ConfigBattle table;
    EXPECT_EQ(table.GetAutoInitBattle(0, 1), nullptr);
    table.LoadFromString("header\n" + BattleRow(-10, 1, 0, 1) + BattleRow(5, 1, 0, 1) +
                         BattleRow(-20, 1, 0, 1) + BattleRow(-30, 2, 0, 1));
    // Negative rows are taken in the order of the table, whatever their difficulty, and start over
    // after the last: battle 4 gets the first again. Zero and below get the last one.
    const std::pair<int, int> cases[] = {{1, -10}, {2, -20}, {3, -30}, {4, -10}, {0, -30}, {-1, -30}};
    for (const auto& [battle, expected] : cases)
        EXPECT_EQ(table.GetAutoInitBattle(0, battle)->battleInfoID, expected) << battle;
    EXPECT_EQ(table.GetConfigByDiff(1, false).size(), 3);
    // Three rows have difficulty 1; with the flag only one is left, which fits the single positive
    // id among them.
    EXPECT_EQ(table.GetConfigByDiff(1, true).size(), 1);
}

TEST(BattleTable, TrainingPaysMoreAndMoreUpToTheLimit) {
    engine::test::Game game;
    const auto system = game.Add<Orvale::DSystem>();
    Orvale::ConfigGunTrainBattle table;
    table.LoadFromString("header\n" + BattleRow(1, 1, 50, 1) + BattleRow(-1, 1, 200, 1));
    EXPECT_EQ(table.GetConfigByID(1)->gamemoney, 50);
    // Battle 4 has no row, so it is computed from row -1: three battles past the written one add 3
    // * 1000 to its 200, and 3 to its health.
    EXPECT_EQ(table.GetConfigByID(4)->gamemoney, 200 + 3 * 1000);
    EXPECT_EQ(table.GetConfigByID(4)->biasHealthZombie, 1 + 3);
    EXPECT_EQ(system->userData->moneyGameRewardLimit, 300000);
    EXPECT_EQ(table.GetConfigByID(1000000)->gamemoney, 300000);
    // The largest id would overflow an int when multiplied by 1000, yet the limit must still come
    // out.
    EXPECT_EQ(table.GetConfigByID(std::numeric_limits<int>::max())->gamemoney, 300000);
}

TEST(BattleTable, RewardLimitsAreFoundByASingleType) {
    Orvale::ConfigGiftRewardLimit table;
    table.LoadFromString("header\n1\tEasy\t5\t1\t0\n2\tHard\t6\t1\t0\n3\tHard\t7\t1\t0\n");
    EXPECT_EQ(table.GetConfig("Easy")->Cash, 5);
    // Two rows are called Hard, so the name does not settle on one and gives null, just like an
    // unknown name. By id each can still be found.
    EXPECT_EQ(table.GetConfig("Hard"), nullptr);
    EXPECT_EQ(table.GetConfig("Hell"), nullptr);
    EXPECT_EQ(table.GetConfig(3)->Cash, 7);
}

TEST(BattleTable, HeadshotsPayByLevel) {
    Orvale::ConfigMoneyHeadShot table;
    table.LoadFromString("header\n1\t5\t3\n2\t10\t4\n");
    // The highest row that the level has reached counts: 9 still pays as 5 does, and 200 as 10
    // does. Below the first row the pay is 1.
    const std::pair<int, int> cases[] = {{4, 1}, {5, 3}, {9, 3}, {10, 4}, {200, 4}};
    for (const auto& [level, gold] : cases) EXPECT_EQ(table.GetGoldAtCombo(level), gold) << level;
}

}  // namespace
