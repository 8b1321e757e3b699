// What goes by days and runs: reminders, sessions, achievements and the question for a rating.
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/progress/config_google_achievement.h"
#include "engine/core/frame_loop.h"
#include "engine/data/wall_clock.h"
#include "engine/services/device_services.h"
#include "engine/services/games_service.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "services/account/google_achievement_manager.h"
#include "services/local_notification_manager.h"
#include "services/rating_controller.h"
#include "tests/support/real_game.h"
#include "ui/popup_controller.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

using engine::WallClock, testing::ElementsAre;
using Achievements = GoogleAchievementManager;

// "0 on 6 at 7": by id, day of the month and hour.
std::vector<std::string> Reminders() {
    // Texts instead of objects keep a failed comparison readable. The order is that of scheduling,
    // and minutes are left out, so a plan for 7:30 would look like one for 7:00.
    std::vector<std::string> all;
    for (const auto& reminder : engine::Notifications::Current().scheduled)
        all.push_back(
            engine::Format("{0} on {1} at {2}", reminder.id, reminder.time.Day(), reminder.time.Hour()));
    return all;
}

}  // namespace

TEST(Reminders, ComeOfQuestsAndSpins) {
    RealGame game("mission11");
    game.GoToMap();
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    // The clock stands on 5 March. An hour that has been reached goes to the next day, even at
    // 19:00 sharp, so id 1 moves from the 5th to the 6th. Id 3 depends on the spins: with none
    // left at 5:30, a last spin at 2 plans nothing, while one at 5 plans noon of the same day.
    const struct {
        const char* what;
        int hour, minute;
        bool isOn;
        int won, spins, lastSpin;  // -1: long ago
        std::vector<std::string> planned;
    } cases[] = {
        {"before the evening", 18, 30, true, 10, 1, -1, {"0 on 6 at 7", "1 on 5 at 19", "3 on 6 at 12"}},
        {"at seven sharp", 19, 0, true, 10, 1, -1, {"0 on 6 at 7", "1 on 6 at 19", "3 on 6 at 12"}},
        {"switched off", 18, 30, false, 10, 1, -1, {}},
        {"before there are quests", 18, 30, true, 1, 1, -1, {}},
        {"the next spin comes in the morning", 5, 30, true, 10, 0, 2, {"0 on 5 at 7", "1 on 5 at 19"}},
        {"it comes after noon", 5, 30, true, 10, 0, 5, {"0 on 5 at 7", "1 on 5 at 19", "3 on 5 at 12"}},
    };
    for (const auto& row : cases) {
        // Set anew for each row, because the hour decides which reminders still fit into the day.
        WallClock::Set({2025, 3, 5, row.hour, row.minute, 0, engine::TimeKind::Local});
        user.isUseNotification = row.isOn;
        user.battleCompleted.Init({1, row.won});
        LuckySpinnerManager::FreeSpins.count.Set(row.spins);
        // A row with -1 leaves the stored time alone, so such rows have to stand before those that
        // set it; afterwards they would inherit a spin of today.
        if (row.lastSpin >= 0)
            LuckySpinnerManager::FreeSpins.since.Set(
                engine::DateTime{2025, 3, 5, row.lastSpin, 0, 0, engine::TimeKind::Local});
        // Nothing is cleared between the rows. The call itself must drop what the row before has
        // planned, or the comparison would find both.
        LocalNotificationManager::InitAllNotifications();
        EXPECT_EQ(Reminders(), row.planned) << row.what;
    }
    // The last row leaves the ids 0, 1 and 3. The second push with id 1 replaces the first instead
    // of joining it, and the cancelling takes one away, which leaves two.
    LocalNotificationManager::PushNotification(1, "Again", WallClock::Now());
    LocalNotificationManager::PushNotification(1, "And again", WallClock::Now());
    LocalNotificationManager::CancelAndroidNotify(NotificationID::DAILY_NOTIFICATION_01);
    EXPECT_EQ(engine::Notifications::Current().scheduled.back().text, "And again");
    EXPECT_EQ(engine::Notifications::Current().Count(), 2);
}

TEST(Sessions, BeginAfterHalfAnHourAway) {
    RealGame game("mission11");
    game.GoToMap();
    DSystem& system = *DSystem::instance();
    EXPECT_EQ(system.userData->totalSession_Count, 1);
    // Seconds away and the sessions counted afterwards. Exactly 1800 is not enough, 1801 is. Going
    // back two hours adds nothing, and neither do the next 1801 seconds, since the clock is then
    // still some 5400 seconds behind where it had been.
    const std::pair<int, int> breaks[] = {{1800, 1}, {1801, 2}, {-7200, 2}, {1801, 2}};  // set back
    for (const auto& [away, sessions] : breaks) {
        const float played = system.sessionTimeCount;
        engine::FrameLoop::TellPause(true);
        WallClock::Advance(engine::TimeSpan::FromSeconds(away));
        // Read while the game is still paused, because the return from the pause is what adds a
        // session.
        const int before = system.userData->totalSession_Count;
        engine::FrameLoop::TellPause(false);
        EXPECT_EQ(system.userData->totalSession_Count, sessions) << away;
        // Two comparisons, not a template: the session's time has dropped below what was played
        // exactly when the number of sessions has grown.
        EXPECT_EQ(system.sessionTimeCount<played, sessions> before);
        // Lets some session time build up, so that a reset in the next round can be told from a
        // time that was zero anyway.
        game.Run(1);
    }
    // The count has to come through the save, and starting must not add to it.
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->userData->totalSession_Count, 2) << "a start is no session";
}

TEST(Achievements, CountPointsInSteps) {
    RealGame game("mission11");
    game.GoToMap();
    const auto table = ConfigManager::instance()->configGoogleAchievement();
    // Hands out the table's own row and not a copy, so the small triggers set below are the ones
    // that AddPoints works with.
    const auto recordOf = [&](AchievementName name) -> ConfigGoogleAchievementRecord& {
        return *table->GetConfigByAchievementType(name);
    };
    using enum AchievementName;
    // Small numbers keep the sums below easy to follow, whatever the table holds.
    recordOf(ZombieHunter).TriggerValue = 10;
    recordOf(NeverGiveUp).TriggerValue = 3;
    recordOf(Explorer).TriggerValue = 2;
    const std::string hunter = recordOf(ZombieHunter).ID, never = recordOf(NeverGiveUp).ID,
                      explorer = recordOf(Explorer).ID;

    // Without an account, and then with one.
    for (const bool hasAccount : {false, true}) {
        // Points must add up in the same way whether or not there is an account; what differs is
        // IsAuthenticated. Both the player's flag and the service's account are set, so that they
        // agree.
        DSystem::instance()->userData->isLoginGoogle = hasAccount;
        engine::GamesService::Current().account = hasAccount ? "somebody" : "";
        // Steps carry over from the first round to the second, as only the points are reset. Hence
        // the comparison with the value from before.
        const int steps = Achievements::GetCachedSteps(hunter);
        Achievements::ResetPoints(ZombieHunter);
        int answers = 0;
        // The trigger is 10: 4, then 8, then 12, which makes one step and leaves 2 pending.
        for (const int pending : {4, 8, 2}) {
            Achievements::AddPoints(ZombieHunter, 4, [&](bool) { ++answers; });
            EXPECT_EQ(Achievements::GetPendingPoints(hunter), pending) << "stored before the report";
        }
        game.Run(1);
        // The answers are counted after a second has passed, one for each call, including the
        // calls that completed no step.
        EXPECT_EQ(answers, 3);
        EXPECT_EQ(Achievements::GetCachedSteps(hunter), steps + 1);
        EXPECT_EQ(Achievements::IsAuthenticated(), hasAccount);
    }

    Achievements::AddPoints(NeverGiveUp, 7);
    game.Run(1);
    EXPECT_TRUE(Achievements::GetCachedUnlocked(never));
    // 7 points at a trigger of 3 fill it twice, and 7 - 6 = 1 stays pending.
    EXPECT_EQ(Achievements::GetPendingPoints(never), 1);

    const int places = Achievements::GetCachedSteps(explorer);
    Achievements::ResetPoints(Explorer);
    // Places count by name, so the second "A" adds nothing and "B" is the second of the two
    // needed. Reaching the trigger empties the list and unlocks the achievement, but its steps
    // stay as they were.
    for (const char* place : {"A", "A", "B"}) Achievements::AddPoints(Explorer, std::string_view(place));
    game.Run(1);
    EXPECT_TRUE(Achievements::GetPendingStrings(explorer).empty());
    EXPECT_EQ(Achievements::GetCachedSteps(explorer), places);
    EXPECT_TRUE(Achievements::GetCachedUnlocked(explorer));
}

TEST(Achievements, HaveARowForEachThatIsReported) {
    engine::test::Game game;
    const auto table = ConfigManager::instance()->configGoogleAchievement();
    // Walks through the enum and not the table, so a new name without a row fails here.
    // NoBulletsWasted is the one name that must have none.
    for (const auto& [name, number] : DescribedEnum(AchievementName{}).members) {
        const auto achievement = static_cast<AchievementName>(number);
        EXPECT_EQ(table->GetConfigByAchievementType(achievement) != nullptr,
                  achievement != AchievementName::NoBulletsWasted)
            << name;
    }
}

// Three ways out of the question: back, later, and a rating. It comes once a run, so the game
// restarts before each, and the count of closings must last through those restarts.
TEST(Rating, IsAskedForOnceARunAndCountsEachWayOut) {
    RealGame game("ads");
    // There may be no view at all yet, so that is asked first.
    const auto isOpen = [] { return Popup_RatingView::Live() && Popup_RatingView::Live()->IsActive(); };
    const auto ask = [&] {
        game.GoToMap();
        (*RatingController::Instance)->ShowRatingPopup();
        game.RunUntil(isOpen, "the question", 20);
        game.Run(1);
    };
    // Besides the count, the queue must be free again; a popup left as the current one would hold
    // up those behind it.
    const auto expectClosed = [&](int times) {
        game.Run(1);
        EXPECT_FALSE(isOpen());
        EXPECT_FALSE(PopupController::Instance()->CurPopup) << "others can follow";
        EXPECT_EQ(RatingController::TimesClosed(), times);
    };
    ask();
    game.Play("back");
    expectClosed(1);
    game.Restart();
    ask();
    game.Play("tap BtnLater\ntap 0.5 0.3");
    expectClosed(2);
    game.Restart();
    ask();
    // With three stars the count rises twice, to 3 after rating and to 4 once the thanks are
    // closed as well.
    game.Play("tap Star3\nwait 0.2 seconds\ntap BtnRate\nwait 0.5 seconds");
    EXPECT_EQ(RatingController::TimesClosed(), 3);
    game.Play("tap BtnFeedbackOK\nwait 0.5 seconds\ntap BtnThanksOK");
    expectClosed(4);
    game.Restart();
    // A new run starts with no question under way, although the last one was answered to the end.
    EXPECT_EQ((*RatingController::Instance)->myState, RatingController::MyState::None);
}

}  // namespace Orvale::test
