/*
 * Checks the tables that say what battles, challenges, endless waves and gifts pay. Each test
 * fills its tables from a literal text and asks them at the edges: before the first row, between
 * rows, past the last one and while still empty. Where chance decides, a test either draws often
 * enough to compare shares or uses chances of 0 and 100, so that the result is fixed.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/tables/battles/config_battle.h"
#include "config/tables/rewards/config_gift_reward.h"
#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "unused/config/tables/battles/config_challenge_mode.h"
#include "unused/config/tables/battles/config_combo.h"
#include "unused/config/tables/rewards/config_endless_reward.h"
#include "unused/config/tables/rewards/config_reward_end_mission.h"

namespace {

using testing::ElementsAre;

TEST(RewardTables, ChallengesOfAGunGoRoundAndRound) {
    Orvale::ConfigChallengeMode table;
    const std::string rest = "\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\n";
    table.LoadFromString("header\n4\t10" + rest + "5\t11" + rest + "7\t10" + rest + "9\t10" + rest);
    const struct {
        int gun, challenge, next, previous;
    } cases[] = {{10, 4, 7, 9}, {10, 9, 4, 7}, {10, 5, 7, 9}, {11, 5, 0, 0}, {12, 5, -1, -1}};
    for (const auto& [gun, challenge, next, previous] : cases) {
        EXPECT_EQ(table.GetNextChallengeMission(gun, challenge), next) << gun << " " << challenge;
        EXPECT_EQ(table.GetPreChallengeMission(gun, challenge), previous) << gun << " " << challenge;
    }
    EXPECT_EQ(table.RandomChallengeMission(11, 4)->ID, 5);
    // The given challenge is left out of the draw, so gun 11 has nothing else to offer.
    EXPECT_EQ(table.RandomChallengeMission(11, 5), nullptr);
}

TEST(RewardTables, ChallengesPayByDifficulty) {
    Orvale::ConfigChallengeModeV2 table;
    table.LoadFromString("header\n25\tGun\t1\t2\t3\t4\t5\t6\t\n");
    Orvale::BattleConfig battle;
    for (int difficulty = 1; difficulty <= 5; ++difficulty)
        EXPECT_EQ(table.GetRewardByGun(battle, 25, difficulty), difficulty);
    EXPECT_EQ(table.GetRewardByGun(battle, 25, 6), 0);
    EXPECT_EQ(table.GetRewardByGun(battle, 7, 1), 0);
    // With a boss in the battle the sixth amount is paid, whatever the difficulty. Without one it
    // can't be reached: difficulty 6 gave 0 above.
    battle.bossID = 3;
    EXPECT_EQ(table.GetRewardByGun(battle, 25, 1), 6);
}

TEST(RewardTables, RewardsBeyondTheRowsAreTheLastOnes) {
    Orvale::ConfigChallengeReward challenges;
    const std::string rest = "\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\t1\n";
    challenges.LoadFromString("header\n0" + rest + "1" + rest + "2" + rest);
    EXPECT_EQ(challenges.GetRewardId(1)->id, 1);
    EXPECT_EQ(challenges.GetRewardId(3)->id, 2);

    Orvale::ConfigEndlessReward endless;
    endless.LoadFromString("header\n5\t1\t10\n45\t2\t20\n");
    int gold = 0, cash = 0;
    EXPECT_TRUE(endless.GetRewardByWave(60, gold, cash));
    EXPECT_EQ(cash, 20);
    // Only waves past the last row fall back to it. Wave 6, between 5 and 45, pays nothing.
    EXPECT_FALSE(endless.GetRewardByWave(6, gold, cash));

    Orvale::ConfigCombo combos;
    EXPECT_EQ(combos.GetGoldAtComboMax(), std::nullopt);
    combos.LoadFromString("header\n1\t3\tTriple\t5\t0\n2\t10\tMany\t9\t0\n");
    EXPECT_EQ(combos.GetGoldAtCombo(2), std::nullopt);
    // A combo of 9 has passed 3 but not 10, so it still pays the 5 of Triple.
    EXPECT_EQ(combos.GetGoldAtCombo(9)->gold, 5);
    EXPECT_EQ(combos.GetGoldAtComboMax()->gold, 9);
}

TEST(RewardTables, EndlessRewardsOfferOneOfEachOption) {
    engine::test::Game game;
    Orvale::ConfigEndlessRewardRandom table;
    // The second column is the option and the sixth the gun. Each option offers at most one row,
    // and a row of gun 0 suits all three guns asked below. The rows of gun 4 also suit gun 2, but
    // not 5 or 7. Gun 2 therefore gets row 1 for the first option, ahead of row 2, and row 4 for
    // the second.
    table.LoadFromString(
        "header\n1\t1\t30\t1\ta\t0\t1\n2\t1\t30\t1\tb\t4\t1\n3\t2\t70\t1\tc\t7\t1\n4\t2\t70\t1\td\t4\t1\n");
    const auto ids = [&](int gun) {
        std::vector<int> ids;
        for (const auto* row : table.GetRewardRandomByGunId(gun)) ids.push_back(row->Id);
        return ids;
    };
    EXPECT_THAT(ids(2), ElementsAre(1, 4));
    EXPECT_THAT(ids(7), ElementsAre(1, 3));
    EXPECT_THAT(ids(5), ElementsAre(1));

    int first = 0;
    const auto offered = table.GetRewardRandomByGunId(2);
    for (int i = 0; i < 1000; ++i) first += table.GetRandomRewardInList(offered)->Id == 1;
    EXPECT_NEAR(first, 300, 60);
    EXPECT_EQ(table.GetRandomRewardInList({}), nullptr);
}

TEST(RewardTables, GiftsFallByTheirShare) {
    engine::test::Game game;
    game.Add<Orvale::DSystem>();
    Orvale::ConfigGiftReward table;
    EXPECT_EQ(table.GetRadomReward(), nullptr);
    // The second load must not add to the sum of the first, or it would be 200 and the shares
    // below would be wrong.
    for (int load = 0; load < 2; ++load) table.LoadFromString("header\n1\t0\t5\t75\n2\t4\t6\t25\n");
    EXPECT_EQ(table.sumPercent, 100);

    int first = 0;
    for (int i = 0; i < 1000; ++i) first += table.GetRadomReward()->ID == 1;
    EXPECT_NEAR(first, 750, 60);

    std::set<std::size_t> amounts;
    // A chance of 250 gives two gifts for certain and a third half of the time. In 50 rounds both
    // sizes are all but sure to turn up.
    for (int i = 0; i < 50; ++i) {
        bool hasDropped = false;
        // The callback overwrites the flag at each call, so what counts is the last one: it must
        // report a drop and pass the final gift.
        const auto gifts = table.GetRadomZombieGiftReward(
            nullptr, 250, [&](auto*, bool dropped, auto* last) { hasDropped = dropped && last; });
        EXPECT_TRUE(hasDropped);
        amounts.insert(gifts.size());
    }
    EXPECT_THAT(amounts, ElementsAre(2, 3));
    EXPECT_TRUE(table.GetRadomZombieGiftReward(nullptr, 0).empty());
}

TEST(RewardTables, LuckyGiftsAreOfUpToFourKinds) {
    engine::test::Game game;
    game.Add<Orvale::DSystem>();
    Orvale::ConfigLuckyMissionGift table;
    std::string rows = "header\n";
    // Ids 0 to 11 form six kinds of two. Kind 0 has chance 0 and never falls; the others fall for
    // certain, by their first id. Four kinds are the limit, so kind 5, with ids 10 and 11, is left
    // out.
    for (int id = 0; id < 12; ++id)
        rows +=
            std::to_string(id) + "\t" + std::to_string(id / 2) + "\t1\t1\t" + (id < 2 ? "0" : "100") + "\n";
    table.LoadFromString(rows);
    std::vector<int> ids;
    for (const auto* gift : table.GetRandomListLuckyMissionGift()) ids.push_back(gift->ID);
    EXPECT_THAT(ids, ElementsAre(2, 4, 6, 8));
}

TEST(RewardTables, EndsOfMissionsPayByKind) {
    using Orvale::EndMissionRewardType;
    Orvale::ConfigRewardEndMission table;
    table.LoadFromString("header\n1\t5\tdynamic\n1\t6\tfixed\n");
    // Without a kind the lookup takes the dynamic row, though mission 1 has two.
    EXPECT_EQ(table.GetConfigByMission(1)->Coefficient, 5);
    EXPECT_EQ(table.GetConfigByMission(1, EndMissionRewardType::Fixed)->Coefficient, 6);
    EXPECT_EQ(table.GetConfigByMission(2), nullptr);
}

}  // namespace
