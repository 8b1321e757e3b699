#include <gmock/gmock.h>

#include "config/tables/config_elo_exchange_spin.h"
#include "config/tables/config_elo_gacha_box_rate.h"
#include "config/tables/config_elo_lucky_wheel.h"
#include "config/tables/config_elo_step_up_purchase.h"
#include "config/tables/config_elo_wheel_of_fortune_detail.h"
#include "config/tables/config_event_short_time_rewards.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "liveops/config_event_live_ops_record.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"

namespace {

using engine::Error;
using testing::ElementsAre;

TEST(EventTables, EventsRunToTheirLastSecond) {
    const Orvale::ConfigEventLiveOpsRecord event{.EventStartTimeStamp = 100, .EventEndTimeStamp = 200};
    const struct {
        int second;
        bool isActive, isPassed;
    } cases[] = {{99, false, false}, {100, true, false}, {200, true, false}, {201, false, true}};
    for (const auto& [second, isActive, isPassed] : cases) {
        EXPECT_EQ(event.IsActivated(second), isActive) << second;
        EXPECT_EQ(event.IsPassed(second), isPassed) << second;
    }
}

TEST(EventTables, GachaBoxesStayOnTheLastLevel) {
    engine::test::Game game;
    Orvale::ConfigELOGachaBoxRate table;
    EXPECT_THROW(table.GetMaxLevel(), Error);
    table.LoadFromString("header\n1\t5\t5\t4\t3\t2\t1\n2\t9\t5\t4\t3\t2\t1\n4\t9\t5\t4\t3\t2\t0.5\n");
    EXPECT_EQ(table.GetConfigByLevel(99)->Level, 4);
    EXPECT_EQ(table.GetConfigByLevel(2)->LevelUpPoint, 9);
    EXPECT_EQ(table.GetConfigByLevel(3), nullptr);
    EXPECT_EQ(table.GetMaxLevel(), 4);

    Orvale::ELOGachaBoxController::CheatRateGachaBox() = {0, 0, 0, 0, 100};
    EXPECT_EQ(table.GetConfigByLevel(1)->RateMythic, 1);
    Orvale::ELOGachaBoxController::IsCheatRate() = true;
    EXPECT_EQ(table.GetConfigByLevel(1)->RateMythic, 100);
    EXPECT_EQ(table.GetConfigByLevel(3), nullptr);
}

TEST(EventTables, TheWheelOffersWhatIsLeft) {
    Orvale::ConfigELOWheelOfFortuneDetail table;
    table.LoadFromString(
        "header\n1\tGold\t\t5\t3\tCommon\t1\n2\tweapon_skin\tAK47_"
        "1\t1\t1\tmythical\t1\n3\t4\t\t9\t1\tRare\t1\n");
    const auto left = [&](std::vector<int> history) {
        std::vector<int> ids;
        for (const auto* slot : table.GetConfigRemainRewards(history)) ids.push_back(slot->ID);
        return ids;
    };
    EXPECT_THAT(left({3, 0}), ElementsAre(2));
    EXPECT_THAT(left({2, 1, 0, 0}), ElementsAre(1, 3));
    EXPECT_THAT(left({}), ElementsAre());
    EXPECT_EQ(table.GetConfigByID(2)->Type, Orvale::ItemType::WEAPON_SKIN);
    EXPECT_EQ(table.GetConfigByID(2)->Rarity, Orvale::Rarity::Mythical);
    EXPECT_EQ(table.GetConfigByID(3)->Type, Orvale::ItemType::CASH);
    EXPECT_THROW(table.LoadFromString("header\n1\tSilver\t\t5\t3\tCommon\t1\n"), Error);
}

TEST(EventTables, LeaderboardsPayByBracket) {
    Orvale::ConfigESTLeaderboard table;
    std::string text = "header\n";
    for (const char* top : {"1", "3", "10", "50", "100"})
        text += std::string(top) + "\tGold\t0\t9\tCash\t0\t9\tBox\t3\t1\n";
    table.LoadFromString(text);
    const std::pair<int, int> cases[] = {{1, 1}, {2, 3}, {15, 50}, {100, 100}};
    for (const auto& [rank, bracket] : cases) EXPECT_EQ(table.GetConfigAtRank(rank)->Top, bracket) << rank;
    EXPECT_EQ(table.GetConfigAtRank(101), nullptr);
    EXPECT_THAT(table.GetListRankMarks(), ElementsAre(1, 3, 10, 50, 100));
    EXPECT_EQ(table.GetConfigOutsideTop10().size(), 2u);
}

TEST(EventTables, MilestonesAreCountedFromTheEnd) {
    Orvale::ConfigEventShortTimeMilestone table;
    table.LoadFromString("header\n5\tCash\t0\t100\n10\tgold\t0\t5\n20\tCard\t7\t1\n");
    EXPECT_EQ(table.GetLastConfig(0)->MissionFinished, 20);
    EXPECT_EQ(table.GetLastConfig(1)->RewardType, Orvale::EventShortTimeRewardType::Gold);
    EXPECT_THROW(table.GetLastConfig(3), Error);
    EXPECT_EQ(table.GetIndexOf(table.GetConfigById(10)), 1);
    EXPECT_EQ(table.GetIndexOf(nullptr), -1);
}

TEST(EventTables, StepsAndSkinsAreFound) {
    Orvale::ConfigELOStepUpPurchaseItems steps;
    steps.LoadFromString("header\n1\t1\tGray\tFree\t\t\n2\t2\tBigOrange\tiap\tpack.one\t4.99\n");
    EXPECT_EQ(steps.GetConfigBySKU("pack.one")->ELO_SUPItemType, Orvale::ELO_SUPItemType::IAP);
    EXPECT_EQ(steps.GetConfigBySKU("pack.two"), nullptr);
    Orvale::ConfigELOLuckyWheelDetail wheel;
    wheel.LoadFromString("header\n1\tWEAPON_SKIN\tM4A1_2\t1\tRare\t1\n2\tGOLD\t\t5\tCommon\t1\n");
    EXPECT_THAT(wheel.GetListSkins(), ElementsAre("M4A1_2"));
    EXPECT_EQ(Orvale::ConfigELOExchangeSpinRewards().GetName(), "ConfigELOLuckyWheelDetail");
}

}  // namespace
