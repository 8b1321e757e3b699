// What the event does on the normal map, from the first icon to the next event.
#include <gtest/gtest.h>

#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/real_time_controller.h"
#include "tests/support/on_map.h"
#include "tests/support/outbreak.h"
#include "ui/d_message_box.h"

namespace Orvale::test {
namespace {

using State = OutbreakGame::State;

// One row: what is won in the normal game and how many days have passed, then the state, icon and
// event name expected. The last field has a default, so only rows for the built-in event need to
// name it.
struct StateCase {
    const char* what;
    int won;
    int daysLater;
    State state;
    bool showsIcon;
    const char* eventName;
    bool isBuiltIn = false;
};

// The rows stand on both sides of each limit: 6 and 7 missions for the calendar's event, 29 and 30
// for the built-in one.
const StateCase kStateCases[] = {
    {"six missions won", 6, 0, State::None, false, ""},
    {"seven missions won", 7, 0, State::InNormalSpaceEvent, true, "Outbreak_Sprint_6"},
    {"between two events", 31, 2, State::WatingToNextEvent, false, "Outbreak_Bosses_6"},
    {"built in, too early", 29, 0, State::WaitingEventLocal, true, "", true},
    {"built in", 30, 0, State::InNormalSpaceEvent, true, "Default_EventShortTime_New_User_1", true},
};

// GoogleTest finds this by the type of its argument and names a failed row by its words, not by
// its bytes.
void PrintTo(const StateCase& row, std::ostream* out) { *out << row.what; }

// Makes the saved entries that the game starts from. For 7 missions and 2 days they hold "1|7|", 7
// and "172800", the days in seconds.
std::string EntriesOf(const StateCase& row) {
    engine::Value entries;
    entries["BattleCompleted"] = "1|" + std::to_string(row.won) + "|";
    entries["highestMissionWonId"] = row.won;
    if (row.isBuiltIn) entries["has_local_est"] = 1;
    entries[RealTimeController::PREF_CHEATTIME] = std::to_string(row.daysLater * 86'400);
    return entries.ToJson();
}

}  // namespace

class OutbreakStates : public testing::TestWithParam<StateCase> {};
INSTANTIATE_TEST_SUITE_P(Rows, OutbreakStates, testing::ValuesIn(kStateCases));

TEST_P(OutbreakStates, FollowWhatHeHasWonAndTheCalendar) {
    const StateCase& row = GetParam();
    RealGame game("outbreak", EntriesOf(row));
    game.GoToMap();
    game.Run(5);
    const auto& event = *EventShortTimeController::Instance;
    EXPECT_EQ(event.CurMyState, row.state);
    EXPECT_EQ(event.EventIcon->Object().IsActive(), row.showsIcon);
    EXPECT_EQ(event.CurEvent.EventName, row.eventName);
    if (row.isBuiltIn && row.won >= 30) {
        EnterOutbreak(game);
        EXPECT_EQ(EventShortTimeController::FormInSpace(), 2);
    }
    // Only the rows with 7 and 29 missions go on: they show the icon, but he is not far enough to
    // enter.
    if (!row.showsIcon || row.won >= 30) return;
    EXPECT_TRUE(Shows(event.EventIcon->Object(), "MISSION 30"));
    game.Play("tap 17/EventIcon\nwait 1 seconds");
    EXPECT_TRUE(DMessageBox::instance()->IsMessageBoxShowing()) << "he may not enter yet";
    EXPECT_EQ(event.CurMyState, row.state);
}

TEST(Outbreak, EndsWithoutAWordForWhoHasNotPlayedAndTheNextOneBegins) {
    OutbreakGame game;
    game.SkipTime();
    // He has won nothing there, so the wait for the next event comes without any collecting in
    // between.
    WaitForOutbreak(game, State::WatingToNextEvent);
    EXPECT_FALSE(game.Event().EventIcon->Object().IsActive());
    EXPECT_GT(game.Event().Remainingtime(), 3600);
    game.SkipTime();
    WaitForOutbreak(game, State::InNormalSpaceEvent);
    EXPECT_TRUE(game.Event().EventIcon->Object().IsActive());
    EXPECT_EQ(game.Event().CurEvent.EventForm, 2);
}

TEST(Outbreak, WhoseContentIsGoneMakesRoomForTheNextOne) {
    OutbreakGame game;
    // A copy: the running event stays as it is, and the changed one counts only after it is set
    // and the game restarted.
    auto gone = game.Event().CurEvent;
    gone.EventName = "Outbreak_Gone";
    gone.BundleConfigName = "EventShortTimeGone.qzobj";
    // Ends at its own beginning, so it is over. The five wins below would call for prizes, yet it
    // must give way.
    gone.EventEndTimeStamp = gone.EventStartTimeStamp;
    EventShortTimeController::EventData.Set(gone);
    DSystem::instance()->userData->EST_battleCompleted.Init({1, 5});
    game.Restart();
    game.Arrive();
    EXPECT_NE(game.Event().CurEvent.EventName, "Outbreak_Gone");
}

TEST(Outbreak, ThatTheCalendarHasReplacedPaysWhoHasPlayed) {
    for (const bool hasPlayed : {true, false}) {
        OutbreakGame game;
        auto earlier = game.Event().CurEvent;
        earlier.EventName = "Outbreak_Earlier";
        EventShortTimeController::EventData.Set(earlier);
        if (hasPlayed) DSystem::instance()->userData->EST_battleCompleted.Init({1, 5});
        game.Restart();
        game.GoToMap();
        // With wins the earlier event stays until it has paid; without them the calendar's event
        // takes its place at once.
        WaitForOutbreak(game, hasPlayed ? State::CollectReward : State::InNormalSpaceEvent);
        EXPECT_EQ(game.Event().CurEvent.EventName, hasPlayed ? "Outbreak_Earlier" : "Outbreak_Sprint_6");
    }
}

}  // namespace Orvale::test
