// The event and the clock: it ends wherever the player is, a day begins meanwhile, and a clock was wrong.
#include <gtest/gtest.h>

#include "debug/bot/auto_play_profile.h"
#include "debug/bot/bot_knowledge.h"
#include "debug/bot/player_auto_play.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/afk/afk_rewards.h"
#include "meta/quests/daily_quest_panel.h"
#include "terms/quest_type.h"
#include "terms/zombie_part.h"
#include "tests/support/battles.h"
#include "tests/support/outbreak.h"
#include "tests/support/quests.h"
#include "tests/support/spending.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

std::string Purses() {
    const auto& user = *DSystem::instance()->userData;
    return engine::Format("{0} cash, {1} gold, {2} cash there", user.gameMoney, user.payMoney,
                          user.EST_gameMoney);
}

std::vector<const char*> WaysIn(int form) {
    std::vector<const char*> ways{
        "tap ShopIcon",      "tap ShopIcon\nwait 1 seconds\ntap Guns/AK47",
        "tap PaymentIcon",   "tap CardSystemIcon",
        "tap EventRankIcon", "tap EventRankIcon\nwait 1 seconds\ntap btnTabLeaderBoard",
        "tap BuffIcon",      "tap TimingGiftIcon",
        "tap addGoldBtn",    "tap AddEnergy",
        "tap BackBtn",       "tap Mission 1",
        "wait 0 frames"};
    if (form > 1) ways.insert(ways.end(), {"tap QuestIcon", "tap AFKReward"});
    if (form == 3)
        ways.push_back("tap TimingGiftIcon\nwait 1 seconds\ntap _spinBtn");  // without coins: the store
    return ways;
}

void ShootWhatQuestsWant() {
    using enum ZombiePart;
    std::vector<ZombiePart>& wanted = *BotKnowledge::Wanted;
    wanted.clear();
    for (const DailyQuestData& quest : QuestsOfToday()) {
        if (quest.status != DailyQuestStatus::NEW) continue;
        if (quest.questType == DailyQuestType::KillZombieArm)
            wanted.insert(wanted.end(), {LeftArmBelow, RightArmBelow, LeftArmUpper, RightArmUpper});
        if (quest.questType == DailyQuestType::KillZombieLeg)
            wanted.insert(wanted.end(), {LeftLegBelow, RightLegBelow, LeftLegUpper, RightLegUpper});
    }
}

}  // namespace

class OutbreakEnds : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(InForm, OutbreakEnds, testing::Values(1, 2, 3));

TEST_P(OutbreakEnds, InWhicheverScreenThePlayerIs) {
    OutbreakGame game(GetParam());
    const engine::DateTime begin = engine::WallClock::Now();
    const std::string before = Purses();
    const auto store = game.StoreIfClosed();
    for (const std::string way : WaysIn(GetParam())) {
        SCOPED_TRACE(way);
        game.RestartFrom(store);
        game.Arrive();
        game.Enter();
        game.Play(way + "\nwait 1.5 seconds");
        game.SkipTime();
        game.Play("back\nwait 1 seconds");
        for (int step = 0; step < 6 && !GUIManager::instance()->IsCurrentView<Screen_WorldMapView>(); ++step)
            game.Play("back\nwait 1 seconds");
        EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_WorldMapView>());
        EXPECT_FALSE(EventShortTimeController::IsInSpecialSpace());
        EXPECT_EQ(Purses(), before);
        engine::WallClock::Advance(begin - engine::WallClock::Now());
    }
}

TEST(Outbreak, ItsQuestsHaveATitleWithoutANumber) {
    OutbreakGame game(2);
    game.Enter();
    FinishQuests(2);
    game.Play("tap QuestIcon\nwait 2 seconds");
    EXPECT_EQ(engine::FindObject("txtNotifyQuest")->Get<engine::Label>()->Text(), "");
}

TEST(Outbreak, ADayBeginsOnTheNormalMap) {
    OutbreakGame game(2, R"({"skip_daily_gift": 0, "first_time_unlock_quest": 0, "dailyBonusDayBegun": 0})");
    const auto takeGift = [&] {
        game.Play("wait for btnClaimGift\nwait 1 seconds\ntap btnClaimGift\nwait 1 seconds");
    };
    takeGift();
    game.Play("back\nwait 1 seconds");
    FinishQuests(1);
    game.Enter();
    const int list = DailyQuests().ListNumber();
    const std::string before = Purses();
    engine::WallClock::Advance(engine::TimeSpan(engine::TimeSpan::kDay) -
                               engine::WallClock::Now().TimeOfDay());
    game.Run(10);
    EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Popup_DailyLoginView>());
    EXPECT_EQ(DailyQuests().ListNumber(), list);
    EXPECT_EQ(Purses(), before);
    const auto& atHome = DSystem::instance()->userData->dailyQuestDataMain;
    EXPECT_EQ(std::ranges::count(atHome, DailyQuestStatus::DONE, &DailyQuestData::status), 1);
    game.Leave();
    takeGift();
    EXPECT_EQ(DailyQuests().CountFinishedQuest(), 0);
    EXPECT_NE(Purses(), before);
}

// A list lasts a quarter of an hour. Menus and loads are quicker here than by hand, so three minutes are left
// for them.
class OutbreakQuests : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(InForm, OutbreakQuests, testing::Values(2, 3));

TEST_P(OutbreakQuests, AreDoneByAnAveragePlayerWithinOneList) {
    OutbreakGame game(GetParam());
    game.Enter();
    // Of the two that he has, the one whose kills also count without a headshot.
    const auto gun = DSystem::instance()->GetGunID("XM1014");
    ASSERT_TRUE(DSystem::instance()->CheckHaveGun(gun));
    DSystem::instance()->EquipedItems(0, gun);
    const float begin = engine::Time::RealNow();
    const auto minutes = [=] { return (engine::Time::RealNow() - begin) / 60; };
    while (DailyQuests().CountFinishedQuest() < 8 && minutes() < 15) {
        game.StartNextBattle();
        DSystem::instance()->autoPlay().SetProfile(AutoPlayProfile::Person());
        FightWithBot(game, ShootWhatQuestsWant);
        LeaveResult(game);
        game.Run(1);
        OpenOwedBoxes(game);
        game.GoToMap();
        SpendOnTheMap(game);
    }
    EXPECT_EQ(DailyQuests().CountFinishedQuest(), 8);
    EXPECT_LT(minutes(), 12);
    RecordProperty("minutes", engine::Format("{0:F1}", minutes()));
}

// A visit with the clock ahead leaves moments that are still to come.
TEST(Outbreak, AClockThatWasAheadStopsNeitherEnergyNorQuestsNorRewardsForTimeAway) {
    OutbreakGame game(2);
    game.Enter();
    game.Play("call TimeService.PassDays 0.5\nwait 2 seconds");
    AFKRewards::Claim();
    auto& energy = *EventShortTimeEnergyController::instance();
    for (int i = 0; i < 5; ++i) energy.StartBattle();
    game.Play("tap QuestIcon\nwait 2 seconds");
    game.Play("call TimeService.PassDays -0.5\nwait 2 seconds\nback\nwait 1 seconds");
    const auto left = [] {
        return (DSystem::instance()->userData->EST_dailyQuestResetTime -
                ServerConfigManager::instance()->lServerTime()) /
               engine::TimeSpan::kMinute;
    };
    EXPECT_LE(left(), DailyQuestPanel::MIN_TIME_RESET_SHORT_TIME_QUEST);
    const int spent = energy.CurEnergy();
    game.Play("call TimeService.PassDays 0.02\nwait 2 seconds");  // 29 minutes
    EXPECT_EQ(energy.CurEnergy(), spent + 1);
    EXPECT_GT(AFKRewards::ElapsedSeconds(), 1700);
}

}  // namespace Orvale::test
