#include <gtest/gtest.h>

#include "config/tables/rewards/config_daily_bonus.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "tests/support/battles.h"
#include "tests/support/guide.h"
#include "tests/support/real_game.h"

namespace Orvale::test {
namespace {

constexpr auto kWithGifts = R"({"skip_daily_gift": 0, "first_time_unlock_quest": 0})";
constexpr auto kWaitForGift = "wait for btnClaimGift\nwait 1 seconds";

std::int64_t CashAndGold() { return DSystem::instance()->gameMoney() + DSystem::instance()->payMoney(); }
int TodaysGift() { return DailyBonusManager::GiftIndexOf(DailyBonusManager::instance()->Today()); }

TEST(Days, EachDayPlayedBringsTheNextGiftAndNewQuests) {
    RealGame game("mission11", kWithGifts);
    game.Play("wait for BtnPlay\ntap BtnPlay");
    for (int played = 1; played <= 16; ++played) {
        SCOPED_TRACE(played);
        game.Play(kWaitForGift);
        const int place = (played - 1) % DailyBonusManager::kDaysOfPage;  // the cycle is one page
        ASSERT_EQ(TodaysGift(), place + 1);
        DailyQuestManager& quests = *DSystem::instance()->dailyQuestManager;
        EXPECT_EQ(DSystem::instance()->userData->dailyQuestData().size(), 8u);
        EXPECT_EQ(quests.CountFinishedQuest(), 0);

        const std::int64_t before = CashAndGold();
        game.Play(
            "back\nwait 0.3 seconds\ntap btnClaimGift\nwait 0.7 seconds\ntap btnGiftOk\nwait 1 seconds");
        const auto* gift = DailyBonusManager::PageOf(1).at(place);
        EXPECT_EQ(CashAndGold() - before, gift->num);

        quests.Counter(DailyQuestType::KillZombies, 1000);
        const int daysAway = played % 5 == 0 ? 3 : 1;
        engine::WallClock::Advance(engine::TimeSpan(daysAway * engine::TimeSpan::kDay));
    }
}

TEST(Days, MidnightInABattleWaitsForTheMap) {
    RealGame game("mission11", kWithGifts);
    game.Play("wait for BtnPlay\ntap BtnPlay");
    game.Play(kWaitForGift);
    ASSERT_TRUE(ClaimDailyGift(game));
    DailyQuestManager& quests = *DSystem::instance()->dailyQuestManager;
    const int list = quests.ListNumber();

    game.StartBattle(3);
    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(12 * 3600));  // from noon
    ASSERT_TRUE(FightWithBot(game).isWin);
    EXPECT_EQ(quests.ListNumber(), list);
    EXPECT_EQ(TodaysGift(), 1);

    LeaveResult(game);
    game.Play(kWaitForGift);
    EXPECT_EQ(TodaysGift(), 2);
    EXPECT_EQ(quests.ListNumber(), list + 1);
    const std::int64_t before = CashAndGold();
    ASSERT_TRUE(ClaimDailyGift(game));
    EXPECT_EQ(CashAndGold() - before, DailyBonusManager::PageOf(1).at(1)->num);
}

TEST(Days, AClockSetBackWithinTheDayBringsNothingNew) {
    RealGame game("mission11", kWithGifts);
    game.Play("wait for BtnPlay\ntap BtnPlay");
    game.Play(kWaitForGift);
    ASSERT_TRUE(ClaimDailyGift(game));
    DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::KillZombies, 1000);

    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(-2 * 3600));
    for (const bool restarts : {false, true}) {
        if (restarts) game.Restart();
        game.GoToMap();
        game.Run(5);
        EXPECT_EQ(TodaysGift(), 1);
        EXPECT_FALSE(DailyBonusManager::instance()->HasBonus());
        EXPECT_EQ(DSystem::instance()->dailyQuestManager->CountFinishedQuest(), 1);
    }
}

TEST(Days, AKillLeavesTheGiftPaidOrStillDue) {
    RealGame game("mission11", kWithGifts);
    game.Play("wait for BtnPlay\ntap BtnPlay");
    game.Play(kWaitForGift);
    const auto stores = game.FlushesDuring([&] { game.Play("tap btnClaimGift\nwait 1 seconds"); });
    const std::int64_t paid = CashAndGold();
    for (const RealGame::Store& store : stores) {
        game.RestartFrom(store);
        game.Play("wait for BtnPlay\ntap BtnPlay\nwait 8 seconds");
        if (DailyBonusManager::instance()->HasBonus()) game.Play("tap btnClaimGift\nwait 1 seconds");
        EXPECT_EQ(CashAndGold(), paid);
        EXPECT_EQ(TodaysGift(), 1);
    }
}

}  // namespace
}  // namespace Orvale::test
