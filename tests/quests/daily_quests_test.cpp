/*
 * Exercises daily quests from the report that moves a counter to the claim that pays. Most tests
 * overwrite the list of today with quests made by QuestOf, open the screen by taps and then read
 * the list, the purse or the current view. The fixture's tests run on the map, and those that loop
 * over cases with screens restart the game after each. The last tests enter the event space, which
 * has a list of its own beside the one at home and renews it by the clock.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "core/is_one_of.h"
#include "engine/data/wall_clock.h"
#include "engine/services/ads.h"
#include "game/helpers/game_text.h"
#include "meta/quests/d_nofitication.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_info_view.h"
#include "net/network_infos.h"
#include "terms/quest_type.h"
#include "tests/cards/luck.h"
#include "tests/support/quests.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using enum DailyQuestType;
using enum DailyQuestStatus;

// The counter follows from the status: a NEW quest starts at 0, any other is already at its
// objective, so a DONE quest can be claimed at once. The id is left empty.
DailyQuestData QuestOf(DailyQuestType type, int objective, DailyQuestStatus status = NEW, int gold = 3) {
    return {.questType = type,
            .descriptionId = 25001,
            .counterObjective = objective,
            .curCounter = status == NEW ? 0 : objective,
            .rewardGold = gold,
            .status = status};
}

struct DailyQuestsOnTheMap : testing::Test {
    RealGame game{"mission11"};

    DailyQuestsOnTheMap() { game.GoToMap(); }
    void OpenScreen() { game.Play("tap QuestIcon\nwait 2 seconds"); }
    // Each click repeats the last tap, so a tap has to come first. The 0.3 seconds before it are
    // part of what the tests below add up.
    void ClickOn(int clicks) {
        for (int click = 0; click < clicks; ++click) {
            game.Run(0.3f);
            game.TapAgain();
        }
    }
    // Ten clicks take 3 seconds, more than the finished quests need. The surplus lands on whatever
    // has moved under the pointer since, which is what the callers want to try.
    void ClaimOnAtOnePlace() {
        game.Play("tap btnClaim");
        ClickOn(10);
        EXPECT_EQ(DailyQuests().CountFinishedQuestButNotClaimed(), 0);
    }
};

TEST_F(DailyQuestsOnTheMap, ReportsAddUpOrReplaceEachOther) {
    // Kills add up and stop at the objective: 60 and 60 make 100. Wins in a row take the latest
    // report, so 60 and then 1 give 1. A rank of 100 is not lowered by a later 1. Casino gold
    // doesn't add up and has to exceed the objective: 100 counts as 99, and 101 as 100.
    const struct {
        DailyQuestType type;
        std::vector<int> reports;
        int progress;
    } cases[] = {{KillZombies, {60, 30}, 90},         {KillZombies, {60, 60}, 100},
                 {ContinuousWin, {60, 1}, 1},         {UpRank, {100, 1}, 100},
                 {MakeGoldFromCasino, {60, 100}, 99}, {MakeGoldFromCasino, {101}, 100}};
    for (const auto& [type, reports, progress] : cases) {
        // Both quests get the same reports. The second pays nothing, so it skips DONE and is
        // CLAIMED as soon as it is full.
        QuestsOfToday() = {QuestOf(type, 100), QuestOf(type, 100, NEW, 0)};
        for (const int report : reports) DailyQuests().Counter(type, report);
        EXPECT_EQ(QuestsOfToday()[0].curCounter, progress);
        EXPECT_EQ(QuestsOfToday()[0].status, progress == 100 ? DONE : NEW);
        EXPECT_EQ(QuestsOfToday()[1].status, progress == 100 ? CLAIMED : NEW) << "it has no reward";
    }
    // Three of the cases finish their quests, yet a single message waits. No frame has run so far;
    // the two that follow empty the queue without showing anything.
    EXPECT_EQ(DNofitication::instance()->dicMessage.size(), 1u);
    game.Frame(), game.Frame();
    EXPECT_TRUE(DNofitication::instance()->dicMessage.empty());
    EXPECT_FALSE(DNofitication::instance()->isShow);
}

TEST_F(DailyQuestsOnTheMap, DrawingEndsThoughSomeRowsCanNeverBeRolled) {
    for (ConfigDailyQuest* table : ConfigManager::instance()->configDailyQuest())
        for (DailyQuestRecord* row : *table) row->rate = 100;  // running sums: only the first has a share
    game.Add<DailyQuestManager>()->Init(true);                 // a new one draws, until it is told otherwise
    EXPECT_EQ(QuestsOfToday().size(), 4u);
}

TEST_F(DailyQuestsOnTheMap, AQuestThatHasLeftItsTableStaysWithWhoHasIt) {
    QuestsOfToday() = {QuestOf(NotLostHealth, 1)};
    game.Restart();
    ASSERT_EQ(QuestsOfToday().size(), 1u);
    // QuestOf sets no id, so this one was filled in by the game and belongs to a quest kept over
    // the restart.
    EXPECT_EQ(QuestsOfToday()[0].questId, "NotLostHealth1");
}

TEST_F(DailyQuestsOnTheMap, GoLeadsToWhereTheQuestIsDone) {
    // The last two kinds have a button too, but it leaves the player on the quest screen.
    const std::pair<DailyQuestType, const engine::TypeInfo*> cases[] = {
        {KillZombies, &GUIManager::GetViewTypeByMissionMode(MissionType::Normal)},
        {KillZombieArm, &Screen_WorldMapView::DescribedType()},
        {OpenFreeBox, &Screen_ShopBankView::DescribedType()},
        {EnterStore, &Screen_ShopBankView::DescribedType()},
        {UpgradeGun, &Screen_WeaponShopView::DescribedType()},
        {Spin, &Screen_LuckySpinnerView::DescribedType()},
        {PlayHijack, &GUIManager::GetViewTypeByMissionMode(MissionType::FarmMode)},
        {CompleteAnyMission, &Screen_DailyQuestView::DescribedType()},
        {ShareAchievement, &Screen_DailyQuestView::DescribedType()}};
    for (const auto& [type, screen] : cases) {
        QuestsOfToday() = {QuestOf(type, 7)};
        OpenScreen();
        game.Play("tap btnGo\nwait 2 seconds");
        EXPECT_TRUE(GUIManager::instance()->IsCurrentView(*screen))
            << engine::ToText(type) << ": " << game.Whereabouts();
        // The next case needs the map and its QuestIcon again, whatever screen this one ended on.
        game.Restart();
        game.GoToMap();
    }
    QuestsOfToday() = {QuestOf(MakeGold, 7)};
    OpenScreen();
    EXPECT_FALSE(engine::FindObject("btnGo")) << "it leads nowhere";
}

TEST_F(DailyQuestsOnTheMap, EveryQuestOfTheTablesHasAGoButton) {
    for (const ConfigDailyQuest* table : ConfigManager::instance()->configDailyQuest())
        for (const DailyQuestRecord* row : *table) {
            const auto type = static_cast<DailyQuestType>(row->questType);
            // Rows with a rate of 0 are passed over. A new kind of quest that can be drawn fails
            // here until it is given an action.
            if (row->rate > 0)
                EXPECT_NE(DailyQuestManager::GetQuestAction(type).action, DailyQuestAction::NONE)
                    << engine::ToText(type)
                    << " is missing in src/meta/quests/daily_quest_manager_actions.cpp";
        }
}

// Another quest's way is under his pointer when the last claim has made room for it.
TEST_F(DailyQuestsOnTheMap, WhoClaimsOnAtOnePlaceStaysHereAndLeavesAtOnceByAClickElsewhere) {
    for (const bool isElsewhere : {false, true}) {
        SCOPED_TRACE(isElsewhere);
        // The two finished quests are claimed first; the two behind them then move up and bring
        // their Go buttons under the pointer.
        QuestsOfToday() = {QuestOf(KillZombies, 7, DONE), QuestOf(Headshot, 7, DONE), QuestOf(UpgradeGun, 7),
                           QuestOf(Spin, 7)};
        OpenScreen();
        ClaimOnAtOnePlace();
        // Ten quick clicks on one spot have claimed both quests, and those that came after must
        // not have set off a Go button.
        EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_DailyQuestView>()) << game.Whereabouts();
        if (isElsewhere) {
            // With the first row's button hidden, the tap finds the one of another row. That is a
            // different place, so it has to work without a pause.
            DailyQuestPanel::Instance->listDailyQuestItem[0].btnGo->SetActive(
                false);  // the script takes the next
            game.Play("tap btnGo");
        } else {
            // On the same spot a click counts again only after a rest, here 1.1 seconds.
            game.Run(1.1f);
            game.TapAgain();
        }
        game.Run(2);
        EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Screen_DailyQuestView>());
        game.Restart();
        game.GoToMap();
    }
}

// When nothing else is left, "Once more" comes there.
TEST_F(DailyQuestsOnTheMap, WhoClaimsThemAllAtOnePlaceBeginsNoAdBeforeHeRestsOrStaysOnItsButton) {
    for (const bool rests : {true, false}) {
        QuestsOfToday() = {QuestOf(KillZombies, 7, DONE), QuestOf(Headshot, 7, DONE)};
        OpenScreen();
        game.Play("tap btnClaim");
        while (DailyQuests().CountFinishedQuestButNotClaimed() > 0) ClickOn(1);
        // Three clicks after the last claim, 0.9 seconds in all, must not start an ad.
        ClickOn(3);
        EXPECT_EQ(engine::Ads::Current().shown, 0);
        // Together with the 0.3 seconds inside ClickOn the rest is 1.1 seconds, and one click is
        // enough. Without it he clicks on four more times, and the ad has to come although he
        // never paused.
        if (rests) game.Run(0.8f);
        ClickOn(rests ? 1 : 4);
        game.Run(1);
        EXPECT_GT(engine::Ads::Current().shown, 0);
        game.Restart();
        game.GoToMap();
    }
}

TEST_F(DailyQuestsOnTheMap, TheAdDoublesTheQuestThatWasPressedThoughItSortsTheRowsAnew) {
    // Watching the ad also finishes the PlayVideo quest, which then moves to the top while the
    // reward is still to be paid. A reward paid by row number would now go to the wrong quest.
    QuestsOfToday() = {QuestOf(KillZombies, 7, DONE), QuestOf(PlayVideo, 1, NEW, 50)};
    const auto gold = DSystem::instance()->payMoney();
    OpenScreen();
    game.Play("tap btnClaimX2\nwait 8 seconds");
    // Twice the 3 gold of KillZombies. The 50 of PlayVideo are only due, not paid.
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 6);
    EXPECT_EQ(QuestsOfToday()[0].questType, PlayVideo);
    EXPECT_EQ(QuestsOfToday()[0].status, DONE);
    EXPECT_EQ(QuestsOfToday()[1].status, CLAIMED_X2);
}

TEST_F(DailyQuestsOnTheMap, RowsAreSortedAndPayNoMoreGoldThanTheirTable) {
    // Finished quests come first, then open ones by their share, 9 of 10 before 4 of 10, and
    // claimed ones last. The list is set up in nearly the opposite order.
    QuestsOfToday() = {QuestOf(Spin, 7, CLAIMED), QuestOf(WinBattle, 10), QuestOf(Headshot, 10),
                       QuestOf(KillZombies, 60, DONE, 9)};
    DailyQuests().Counter(WinBattle, 4);
    DailyQuests().Counter(Headshot, 9);
    OpenScreen();
    std::vector<DailyQuestType> order;
    for (const DailyQuestData& quest : QuestsOfToday()) order.push_back(quest.questType);
    EXPECT_EQ(order, (std::vector{KillZombies, Headshot, WinBattle, Spin}));
    // The quest was stored with 9 gold; opening the screen has cut it down to what its table
    // allows.
    EXPECT_EQ(QuestsOfToday()[0].rewardGold, 1);
}

TEST_F(DailyQuestsOnTheMap, APassQuestIsClaimedInItsRowAndExperienceFliesFromAPool) {
    OpenScreen();
    DailyQuestPanel& panel = *DailyQuestPanel::Instance;
    const auto flying = [&] { return panel.Object().Find("Flights")->GetAllBelow<engine::Image>().size(); };
    // Each call sends five images. The third finds ten on their way and adds none, so the pool's
    // limit is ten.
    for (const std::size_t expected : {5, 10, 10}) {
        panel.ShowExpEffect(*panel.icGold);
        EXPECT_EQ(flying(), expected);
    }
    game.Run(1.5f);
    EXPECT_EQ(flying(), 0u);

    // The row writes the new status back into this very object, so it has to outlive the tap.
    NewQuestData quest{
        .descriptionId = 25001, .counterObjective = 3, .curCounter = 3, .rewardAmount = 2, .status = DONE};
    panel.listDailyQuestItem[0].Show(quest);
    game.Play("tap btnClaim");
    EXPECT_EQ(quest.status, CLAIMED);
}

TEST_F(DailyQuestsOnTheMap, AWaivedAdDoublesAtOnceAndOnlyOnce) {
    QuestsOfToday() = {QuestOf(KillZombies, 7, DONE), QuestOf(Headshot, 7, DONE)};
    DailyQuestUI::ReclaimAds = true;
    OpenScreen();
    // An ad that is closed early pays nothing, so the first doubling can only come from the
    // waiver. The second tap finds the waiver used up and leaves its quest unclaimed, hence the 1
    // below.
    game.Play("set Ads.outcome Closed\ntap btnClaimX2\nwait 1 seconds\ntap btnClaimX2\nwait 8 seconds");
    EXPECT_EQ(DailyQuests().CountFinishedQuestButNotClaimed(), 1);
}

TEST_F(DailyQuestsOnTheMap, ATabGivesWayUnderAFinger) {
    OpenScreen();
    const auto text =
        QuestInfoView::Instance->Object().GetAllBelow<engine::Toggle>().at(1)->Object().Find("Text");
    // The text shrinks only while the finger is down. The release switches the tab, so the quest
    // panel is no longer showing.
    game.Play("hold tabCalendar\nwait 3 frames");
    EXPECT_FLOAT_EQ(text->LocalScale().x, 0.9f);
    game.Play("release\nwait 3 frames");
    EXPECT_FLOAT_EQ(text->LocalScale().x, 1);
    EXPECT_FALSE(DailyQuestPanel::Instance->showing);
}

TEST_F(DailyQuestsOnTheMap, WhoHasClaimedAllIsToldOnceThatNewQuestsNeedTheNetwork) {
    QuestsOfToday() = {QuestOf(KillZombies, 7, CLAIMED)};
    // The big reward has to be claimed as well, or he would not count as having claimed all.
    ASSERT_TRUE(DailyQuests().ClaimBigReward());
    DSystem::instance()->IsNewDay = true;
    OpenScreen();
    EXPECT_FALSE(GuiManager::instance()->IsMessageBoxShowing());
    // Names under .invalid never resolve, so the server stays out of reach even if the machine
    // running the test is online.
    NetworkInfos::CdnServer() = "content.invalid/";
    DSystem::instance()->SetIsNetworkAvailable(false);
    // The second opening finds the same state and must stay silent.
    for (const bool warns : {true, false}) {
        QuestInfoView::Instance->Show();
        ASSERT_EQ(GuiManager::instance()->IsMessageBoxShowing(), warns);
        game.Play("wait 1 seconds\nback\nwait 1 seconds");
    }
}

TEST(EventsSpace, QuestsPayTicketsAndComeAnewEveryQuarterOfAnHour) {
    LuckyGame game;
    game.Play("tap QuestIcon\nwait 2 seconds");
    game.EnterEventSpace(2);
    QuestInfoView::Instance->Show();
    game.Run(1);
    const auto gold = DSystem::instance()->payMoney();
    const int tickets = DSystem::instance()->userData->EST_WheelTicket;
    FinishQuests(8);
    // The doubled big reward pays 4 tickets here and leaves the gold alone. It is checked before
    // the single quests are claimed, so that their rewards don't mix in.
    EXPECT_TRUE(DailyQuests().ClaimBigRewardX2());
    EXPECT_EQ(DSystem::instance()->userData->EST_WheelTicket, tickets + 4);
    EXPECT_EQ(DSystem::instance()->payMoney(), gold);
    // Unclaimed rewards would hold the next list back, so all eight are taken before the clock
    // moves.
    for (int index = 0; index < 8; ++index) DailyQuests().Claim(index);
    // After 14 minutes the old list is still there with its 8 finished quests; one more makes the
    // quarter, and the new list has none.
    for (const auto& [minutes, finished] : {std::pair(14, 8), {1, 0}}) {
        engine::WallClock::Advance(engine::TimeSpan(minutes * engine::TimeSpan::kMinute));
        game.Run(0.1f);
        EXPECT_EQ(DailyQuests().CountFinishedQuest(), finished);
    }
}

TEST(EventsSpace, ItsListsDontInterruptASittingAtHome) {
    LuckyGame game;
    auto& atHome = DSystem::instance()->userData->dailyQuestDataMain;
    atHome = {QuestOf(PlayGame, 15)};
    // The counter takes whole minutes: 130 seconds give 2, with 10 seconds over.
    game.Run(130);
    EXPECT_EQ(atHome[0].curCounter, 2);
    game.EnterEventSpace(2);
    DailyQuests().Init(true);
    // This iterator points into the event space's list and stays good only while that list isn't
    // drawn again. The later Init runs at home and leaves it alone.
    const auto there = std::ranges::find(QuestsOfToday(), PlayGame, &DailyQuestData::questType);
    game.Run(70);
    EXPECT_EQ(there->curCounter, 1);
    EventShortTimeController::Instance->CurMyState = EventShortTimeController::MyState::InNormalSpaceEvent;
    game.Run(0.1f);
    // The 70 seconds in the event space count for the sitting at home as well: 200 seconds in all
    // make 3 minutes, credited on his return.
    EXPECT_EQ(atHome[0].curCounter, 3);
    DailyQuests().Init(true);  // a new day
    EventShortTimeController::Instance->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
    game.Run(0.1f);
    EXPECT_EQ(there->curCounter, 1);
}

TEST(EventsSpace, ADueListWaitsForTheClaimsAndThenComesWithinAMinute) {
    LuckyGame game;
    game.Play("tap QuestIcon\nwait 2 seconds");
    game.EnterEventSpace(2);
    QuestInfoView::Instance->Show();
    game.Run(1);
    FinishQuests(2);
    const auto finishedAfter = [&](double seconds) {
        engine::WallClock::Advance(engine::TimeSpan::FromSeconds(seconds));
        game.Run(0.1f);
        return DailyQuests().CountFinishedQuest();
    };
    // The list is long due after the first three hours, but two finished quests are unclaimed, so
    // it has to stay through all four steps.
    for (const double seconds : {3 * 3600.0, 50.0, 70.0, 70.0}) EXPECT_GE(finishedAfter(seconds), 2);
    for (int index = 0; index < std::ssize(QuestsOfToday()); ++index) DailyQuests().Claim(index);
    // Once everything is claimed, the new list has to arrive within these 60 seconds.
    EXPECT_EQ(finishedAfter(60), 0);
}

}  // namespace
}  // namespace Orvale::test
