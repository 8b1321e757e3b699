// What a player does with his account, and the offers of his save in the cloud.
#include <gtest/gtest.h>

#include "engine/data/settings_store.h"
#include "engine/net/web_request.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "net/user_management.h"
#include "services/account/gpgs_helper.h"
#include "services/account/gpgs_manager.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"
#include "tutorial/tutorial_mission1.h"
#include "ui/d_message_box.h"
#include "ui/screens/settings/account_steps.h"

using namespace Orvale;
using engine::SettingsStore;
using test::GameServer, test::RealGame;
using Trouble = GameServer::Trouble;

namespace {

// Runs the real game against a test server and checks what deletion, sign-out and cloud offers
// leave behind, both in the settings store and in the server's table of saves. The server is
// announced before a game exists, and being declared first it also outlives the game. Enter brings
// a profile to the map and waits until it is signed in and no request is open, so that a test
// starts from a settled state. Answer then plays the taps on message boxes, and a restart shows
// what was really stored.
class Account : public testing::Test {
protected:
    Account() { server.Announce(); }
    void Enter(const char* profile) {
        game.emplace(profile);
        game->GoToMap();
        game->RunUntil([] { return GPGSManager::instance()->isSignedIn(); }, "the sign-in");
        int quiet = 0;  // what follows from the answers has been asked and answered
        // An open request sets the count back to zero, so six checks in a row must find none. A
        // single quiet check could fall between an answer and the request that follows from it.
        game->RunUntil([&] { return (quiet = engine::WebRequests::IsAnyOpen() ? 0 : quiet + 1) > 5; },
                       "the rest");
    }
    void Answer(const char* button) {
        game->RunUntil([] { return DMessageBox::instance()->IsMessageBoxShowing(); }, "the question");
        // The pause after the tap matters where two answers follow each other: the wait above asks
        // only whether a box is showing, and the one just answered could still satisfy it.
        game->Play(std::string("wait 0.6 seconds\ntap ") + button + "\nwait 0.6 seconds");
    }

    GameServer server;
    std::optional<RealGame> game;
};

int Gold() { return static_cast<int>(DSystem::instance()->payMoney()); }

}  // namespace

TEST_F(Account, StaysOnTheDeviceUntilTheServerHasDeletedIt) {
    Enter("mission11");
    const auto copies = [&] { return server.Ask("select user from saves").size(); };
    ASSERT_EQ(copies(), 1u);
    // Just one error is planned, so the first deletion fails and the second goes through.
    server.Plan("DELETE_DATA", {Trouble::Error});
    AccountSteps::DeleteAccount();
    Answer("Yes");
    Answer("OKBackkey");
    game->Run(3);
    // Progress on the device must survive a refused deletion, or he would lose it here while the
    // server still keeps his copy.
    EXPECT_GT(SettingsStore::GetInt("highestMissionWonId"), 0);

    AccountSteps::DeleteAccount();
    Answer("Yes");
    game->RunUntil([] { return !SettingsStore::Has("highestMissionWonId"); }, "the deletion");
    EXPECT_EQ(copies(), 0u);
    // The restart shows that nothing held in memory has written the old progress back.
    game->Restart();
    EXPECT_EQ(SettingsStore::GetInt("highestMissionWonId"), 0);
}

TEST_F(Account, SignsOutForGood) {
    Enter("mission11");
    AccountSteps::SignOut();
    Answer("Yes");
    EXPECT_FALSE(GPGSManager::instance()->isSignedIn());
    game->Restart();
    game->GoToMap();
    // Time for an automatic sign-in to happen, if the sign-out had not been remembered.
    game->Run(2);
    EXPECT_FALSE(GPGSManager::instance()->isSignedIn());
    AccountSteps::OptionSignGGBehavior({});
    game->RunUntil([] { return DSystem::instance()->userData->ggid == "Developer"; }, "the sign-in by hand");
}

TEST_F(Account, ASaveFromTheCloudIsOfferedAtTheFirstStart) {
    server.AddSamples();
    game.emplace("cloud");
    game->RunUntil([&] { return server.TimesAsked("LOAD_DATA") > 0; }, "the sign-in");
    game->RunUntil([] { return !engine::WebRequests::IsAnyOpen(); }, "the answers");
    // Enter is not used here because it goes on to the map. With this state set by hand the helper
    // asks at once, while on the map it only notes the offer for later.
    DSystem::instance()->gameCurState = GameState::GAME_STATE_CHECK_SAVEGAME;
    GPGSHelper::DetectVisibleDataAndAskLoad();
    EXPECT_EQ(SettingsStore::GetInt(GPGSHelper::KEY_IGNORE_ASK_SYNC_DATA), 1) << "no answer is a no";
    Answer("Yes");
    game->RunUntil([] { return Gold() == 1830; }, "the save");
}

// Before he has won anything there. The lesson waits for him, and goes on after a no.
TEST_F(Account, ANewDeviceOffersTheSaveInTheFirstLesson) {
    server.AddSamples();
    // Each answer is tried with an offer that comes at once and with one whose first request
    // fails.
    const std::pair<const char*, bool> cases[] = {{"No", false}, {"No", true}, {"Yes", false}, {"Yes", true}};
    for (const auto& [answer, isLate] : cases) {
        if (isLate) server.Plan("LOAD_DATA", {Trouble::Error});  // it is asked again a minute later
        game.reset();
        game.emplace("new");
        game->WaitForBattle();
        // 65 seconds reach past the minute after which the failed request is repeated.
        game->Run(isLate ? 65 : 1);
        Answer(answer);
        if (answer == std::string("No")) {
            game->Play("wait for tutorAim\nwait 5 seconds");
            // After a no the lesson must stay at aiming until he drags by himself. If tutorFire
            // came up without the drag, the tap on the answer would have counted as a step.
            EXPECT_FALSE(engine::FindObject("tutorFire")) << "he has only said no";
            game->Play("drag 0.2 0.3 0.25 0.3 0.2\nwait for tutorFire");
            EXPECT_TRUE(TutorialMission1::IsRunning());
            EXPECT_FALSE(DMessageBox::instance()->IsMessageBoxShowing());
        } else {
            Answer("OKBackkey");
            game->Restart();
            game->GoToMap();
            EXPECT_EQ(Gold(), 1830);
        }
    }
}

TEST_F(Account, ASaveFromTheCloudIsOfferedAfterTheFirstLesson) {
    server.AddSamples();
    Enter("cloud");
    GPGSHelper::DetectVisibleDataAndAskLoad();  // too late for the first start
    EXPECT_TRUE(CloudSave::Current().askLoadDataWhenDoneTutorial);
    CloudSave::AskSyncDataAtTutorial();
    Answer("Yes");
    Answer("OKBackkey");
    game->RunUntil([] { return Gold() == 1830; }, "the save");
}
