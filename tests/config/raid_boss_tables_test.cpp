/*
 * Checks the raid boss tables: where players stand, which bosses are still to come, what a
 * milestone gives and what a rank wins. Each test loads a few rows and compares the lookups with
 * values worked out by hand. The draws of rewards are repeated many times and compared with their
 * expected share, within a margin of about four standard deviations.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "config/tables/liveops/config_raid_boss_scales.h"
#include "config/tables/liveops/config_raidboss.h"
#include "config/tables/liveops/config_raidboss_reward.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "table_rows.h"

namespace {

using namespace Orvale;
using test::TableText;
using testing::ElementsAre;

TEST(RaidBossTables, PlayersStandInSeveralPlaces) {
    ConfigRaidboss raids;
    raids.LoadFromString(
        TableText<RaidbossRecord>("id sceneId playerPosIdRaw bossId", {"1 36 3;7 5", "2 36 1 5"}));
    EXPECT_THAT(raids.GetRecordById(1)->playerPosIds, ElementsAre(3, 7));
    EXPECT_EQ(raids.GetRecordById(1)->scene, SceneID::Jungle1);
    // Both raids have boss 5, and the later row is the one found.
    EXPECT_EQ(raids.GetRaidBossRecordById(5)->id, 2);
    EXPECT_EQ(raids.GetScreenId(36).size(), 2u);
    EXPECT_EQ(raids.GetBossByIndexConfig(2), nullptr);
    // The part after the last semicolon is empty and no number, so the load throws.
    EXPECT_THROW(raids.LoadFromString(TableText<RaidbossRecord>("playerPosIdRaw", {"3;"})), engine::Error);
}

TEST(RaidBossTables, MostBossesComeLater) {
    ConfigRaidbossBoss bosses;
    bosses.LoadFromString(TableText<RaidbossBossRecord>("bossId", {"9001", "9002", "9004"}));
    std::vector<bool> soon;
    for (const auto* boss : bosses) soon.push_back(boss->IsCommingSoon());
    EXPECT_THAT(soon, ElementsAre(false, true, false));
}

TEST(RaidBossTables, MilestonesDecide) {
    ConfigRaidBossBoxGacha boxes;
    boxes.LoadFromString("header\n1\t0\t10\n2\t5\t11\n3\t10\t12\n");
    // The row with the highest milestone not above the asked one counts: 7 lies between 5 and 10
    // and gets box 11. Nothing lies below 0.
    EXPECT_EQ(boxes.GetConfigByMilestone(7)->boxId, 11);
    EXPECT_EQ(boxes.GetConfigByMilestone(-1), nullptr);

    ConfigRaidBossHPScale health;
    EXPECT_THROW(health.GetBiasHP(1), engine::Error);
    health.LoadFromString("header\n1\t9\t1.5\n2\t10\t2\n");
    EXPECT_EQ(health.GetBiasHP(9), 1.5);
    // Each milestone past the last row, here 10, multiplies its bias again: 12 gives 2 * 1.09 *
    // 1.09, about 2.376. The long factor is 1.09 as a float widened to double.
    EXPECT_DOUBLE_EQ(health.GetBiasHP(12), 2 * std::pow(1.090000033378601, 2));
    // This lookup wants an exact milestone and answers with a blank record.
    EXPECT_EQ(health.GetRecordByMileStone(12).biasHP, 0);
}

TEST(RaidBossTables, RanksWinByChance) {
    engine::test::Game game;
    ConfigRaidbossReward rewards;
    // Boss 0 stands for whichever boss. Its rows are listed only where a boss has none of its own
    // for the rank, as with rank 2. In a draw they also take what the boss's own rates leave of
    // 100: 30 and 20 go to rewards 1 and 3, the other 50 to reward 4.
    rewards.LoadFromString(TableText<RaidbossRewardRecord>(
        "id rank rate bossId", {"1 1 30 7", "2 1 0 7", "3 1 20 7", "4 1 100 0", "5 2 100 0"}));
    const auto ids = [&](int rank, int boss) {
        std::vector<int> ids;
        for (const auto* reward : rewards.GetRewards(rank, boss)) ids.push_back(reward->id);
        return ids;
    };
    EXPECT_THAT(ids(1, 7), ElementsAre(1, 3));
    EXPECT_THAT(ids(2, 7), ElementsAre(5));
    EXPECT_THAT(ids(3, 7), ElementsAre());

    std::map<int, int> won;
    for (int i = 0; i < 2000; ++i) ++won[rewards.GetReward(1, 7)->id];
    EXPECT_NEAR(won[1], 600, 90);
    EXPECT_NEAR(won[3], 400, 90);
    EXPECT_NEAR(won[4], 1000, 90);
    EXPECT_EQ(won[2], 0);
    EXPECT_EQ(rewards.GetReward(3, 7), nullptr);
}

}  // namespace
