/*
 * Plays through days in a row by moving the wall clock, and checks that each new day brings one
 * gift and a fresh list of quests. The helpers at the top move the clock, cross midnight in
 * different places and work out what a gift should pay. The tests then try the edges: unclaimed
 * gifts, late or failing servers, a clock set back, and a kill in the middle of a claim. A day
 * only takes effect on the map, so the scripts wait there for the claim button.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "config/tables/battles/config_battle.h"
#include "config/tables/rewards/config_daily_bonus.h"
#include "engine/data/wall_clock.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/quest_type.h"
#include "tests/support/battles.h"
#include "tests/support/guide.h"
#include "tests/support/quests.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

constexpr auto kWithGifts = R"({"skip_daily_gift": 0, "first_time_unlock_quest": 0})";
constexpr auto kWaitForGift = "wait for btnClaimGift\nwait 1 seconds";

// Gifts come in either currency. The sum lets one difference check both kinds.
std::int64_t CashAndGold() { return DSystem::instance()->gameMoney() + DSystem::instance()->payMoney(); }
// Of the gift at this place of the cycle.
int Due(int place) {
    // Places count from 0, while TodaysGift counts from 1.
    const DailyBonusConfig& gift = *DailyBonusManager::PageOf(1).at(place);
    const int win = DSystem::instance()->GetMainMissionBattleConfigById(10)->gamemoney;  // his highest
    // A gift of cash is worth at least what his highest battle pays, so the larger of the two is
    // due; other gifts pay the number in their table.
    return gift.type == DailyBonusManager::kCashGift ? std::max(gift.num, win) : gift.num;
}
int TodaysGift() { return DailyBonusManager::GiftIndexOf(DailyBonusManager::instance()->Today()); }

// Negative hours set the clock back.
void PassHours(double hours) { engine::WallClock::Advance(engine::TimeSpan::FromSeconds(hours * 3600)); }

void StartUpToGift(RealGame& game) {
    game.Play("wait for BtnPlay\ntap BtnPlay");
    game.Play(kWaitForGift);
}

// Each of these begins on the map, and ends at a later day's gift.

void ComeBackAfter(RealGame& game, int days) {
    PassHours(24 * days);
    game.Restart();
    StartUpToGift(game);
}

void CrossMidnightOnTheMap(RealGame& game) {
    // The clock is moved to 10 seconds before midnight. After 5 seconds no gift may be due, and
    // the wait below then runs over the change of day.
    const engine::TimeSpan shortlyBefore(engine::TimeSpan::kDay - 10 * engine::TimeSpan::kSecond);
    engine::WallClock::Advance(shortlyBefore - engine::WallClock::Now().TimeOfDay());
    game.Run(5);
    EXPECT_FALSE(DailyBonusManager::instance()->HasBonus());
    game.Play(kWaitForGift);
}

void CrossMidnightInABattle(RealGame& game) {
    // Both numbers are taken before the battle, because the day passes during it and must change
    // neither until the result screen is left.
    const int list = DailyQuests().ListNumber(), gift = TodaysGift();
    game.StartBattle(3);
    PassHours(24);
    EXPECT_TRUE(FightWithBot(game).isWin);
    EXPECT_EQ(DailyQuests().ListNumber(), list) << "the new day waits for the map";
    EXPECT_EQ(TodaysGift(), gift);
    LeaveResult(game);
    game.Play(kWaitForGift);
    EXPECT_EQ(DailyQuests().ListNumber(), list + 1);
}

TEST(Days, EachOfTwentyBringsTheNextGiftAndNewQuests) {
    RealGame game("mission11", kWithGifts);
    StartUpToGift(game);
    for (int played = 1; played <= 20; ++played) {
        SCOPED_TRACE(played);
        game.Play(kWaitForGift);
        const int place = (played - 1) % DailyBonusManager::kDaysOfPage;  // the cycle is one page
        ASSERT_EQ(TodaysGift(), place + 1);
        EXPECT_EQ(QuestsOfToday().size(), 8u);
        EXPECT_EQ(DailyQuests().CountFinishedQuest(), 0);

        const std::int64_t before = CashAndGold();
        // The leading "back" must not close the popup, or the claim button would be gone for the
        // tap that follows.
        game.Play(
            "back\nwait 0.3 seconds\ntap btnClaimGift\nwait 0.7 seconds\ntap btnGiftOk\nwait 1 seconds");
        EXPECT_EQ(CashAndGold() - before, Due(place));
        // One quest is finished every day, so the 0 at the head of the next round proves that a
        // new list has come.
        FinishQuests(1);

        // Day 3 turns on the map and day 8 in a battle. Days 6, 12 and 18 end with a restart 1, 2
        // and 3 days later, and each other multiple of five with a gap of 72 hours. Days left out
        // don't move the cycle on: the next gift is still the next place.
        if (played == 3)
            CrossMidnightOnTheMap(game);
        else if (played == 8)
            CrossMidnightInABattle(game);
        else if (played % 6 == 0)
            ComeBackAfter(game, played / 6);
        else
            PassHours(played % 5 == 0 ? 72 : 24);
    }
}

// Whatever he wins between seeing, claiming and doubling.
TEST(Days, AGiftOfCashPaysWhatItShowsAllDay) {
    RealGame game("mission11", kWithGifts);
    StartUpToGift(game);
    const auto shows = [](const std::string& sum) {
        return std::ranges::any_of(engine::FindAll<engine::Label>(), [&](const auto& label) {
            return label->IsActive() && label->Text() == sum;
        });
    };
    const std::string sum = engine::Format("{0:N0}", Due(0));
    EXPECT_TRUE(shows(sum));
    auto cash = CashAndGold();
    // A higher mission would raise the worth of a cash gift. Due still reckons with battle 10, so
    // the sum already shown has to hold.
    DSystem::instance()->userData->highestMissionWonId = 45;
    game.Play("tap btnClaimGift\nwait 0.7 seconds");
    EXPECT_TRUE(shows(sum));
    // The expectation also moves cash on, so the last check sees only what the doubling adds.
    EXPECT_EQ(CashAndGold(), cash += Due(0));
    game.Play(
        "tap btnGiftOk\nwait 1 seconds\ntap QuestIcon\nwait 1 seconds\ntap tabCalendar\nwait 1 seconds");
    EXPECT_TRUE(shows(sum));
    game.Play("tap reclaim\nwait 6 seconds");
    EXPECT_EQ(CashAndGold(), cash + Due(0));
}

TEST(Days, AGiftThatIsShownButNotClaimedBeginsItsDayOnceAndIsThenMissed) {
    RealGame game("mission11", kWithGifts);
    StartUpToGift(game);
    ASSERT_TRUE(ClaimDailyGift(game));
    ComeBackAfter(game, 4);
    FinishQuests(1);
    // Two restarts on the same day keep gift 2 and the finished quest. Two days later the gift is
    // still number 2, as it was never claimed, but the quests are new. It can't be doubled in any
    // of the rounds.
    for (const int days : {0, 0, 2}) {
        ComeBackAfter(game, days);
        EXPECT_EQ(TodaysGift(), 2);
        EXPECT_EQ(DailyQuests().CountFinishedQuest(), days == 0 ? 1 : 0);
        EXPECT_FALSE(DailyBonusManager::CanReclaim(DailyBonusManager::instance()->Today()));
    }
}

TEST(Days, AServerThatAnswersAfterTheMapStillBringsTheGift) {
    RealGame game("mission11", kWithGifts);
    // With the answer held back for 40 seconds he reaches the map first, and no gift is due there
    // yet.
    game.Play("set TimeService.delay 40\nwait for BtnPlay\ntap BtnPlay\nwait for QuestIcon");
    EXPECT_FALSE(DailyBonusManager::instance()->HasBonus());
    game.Play(kWaitForGift);
    EXPECT_TRUE(ClaimDailyGift(game));
}

TEST(Days, MidnightWithoutTheServerWarnsOnceAndGivesNothing) {
    RealGame game("mission11", kWithGifts);
    game.Play("set TimeService.fails true\nwait for BtnPlay\ntap BtnPlay\nwait 30 seconds");
    // This message has to go first, or it would be taken for the warning at midnight.
    if (GuiManager::instance()->IsMessageBoxShowing()) game.Play("back\nwait 5 seconds");  // the failed login
    for (const bool warns : {true, false}) {
        PassHours(24);
        game.Run(5);
        EXPECT_FALSE(DailyBonusManager::instance()->HasBonus());
        ASSERT_EQ(GuiManager::instance()->IsMessageBoxShowing(), warns);
        if (warns) game.Play("back\nwait 1 seconds");
    }
}

TEST(Days, EveryWayOutOfThePopupFreesTheQueue) {
    RealGame game("mission11", kWithGifts);
    StartUpToGift(game);
    game.Play("tap btnClaimGift\nwait 1 seconds\nback\nwait 2 seconds");
    EXPECT_FALSE(ControlMapView::PushDailyBonus());

    // Once with today's date, whose gift is already claimed, and once with an empty one. In both
    // cases the popup has nothing to give and must still let the queue go on.
    for (const engine::DateTime date : {DailyBonusManager::instance()->realDateTime, engine::DateTime()}) {
        PopupController::Instance()->Push(
            [date](const ViewParams&) {
                // The date is set when the queue runs the entry, right before the view reads it.
                DailyBonusManager::instance()->realDateTime = date;
                GUIManager::instance()->ShowView<Popup_DailyLoginView>();
            },
            PopupController::POPUP_NAME::DAILYREWARD);
        ASSERT_TRUE(ControlMapView::PushDailyBonus());
        game.Run(3);
        EXPECT_FALSE(ControlMapView::PushDailyBonus());
        EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Popup_DailyLoginView>());
    }
}

TEST(Days, AClockSetBackWithinTheDayBringsNothingNew) {
    RealGame game("mission11", kWithGifts);
    StartUpToGift(game);
    ASSERT_TRUE(ClaimDailyGift(game));
    // Enough kills to finish one quest. It serves as a mark: a list drawn anew would bring the
    // count back to 0.
    DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::KillZombies, 1000);

    PassHours(-2);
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
    StartUpToGift(game);
    // Keeps a copy of the store at each flush during the claim; each stands for a moment at which
    // the game could be killed.
    const auto stores = game.FlushesDuring([&] { game.Play("tap btnClaimGift\nwait 1 seconds"); });
    const std::int64_t paid = CashAndGold();
    for (const RealGame::Store& store : stores) {
        game.RestartFrom(store);
        game.Play("wait for BtnPlay\ntap BtnPlay\nwait 8 seconds");
        // A store from before the payment still has the gift due, and claiming it has to lead to
        // the same sum. One from after it must offer nothing, or he would be paid twice.
        if (DailyBonusManager::instance()->HasBonus()) game.Play("tap btnClaimGift\nwait 1 seconds");
        EXPECT_EQ(CashAndGold(), paid);
        EXPECT_EQ(TodaysGift(), 1);
    }
}

}  // namespace
}  // namespace Orvale::test
