#include <gmock/gmock.h>

#include "engine/core/frame_loop.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "engine/net/web_request.h"
#include "engine/services/device_services.h"
#include "engine/services/time_service.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "loading/transition_manager.h"
#include "terms/trade_feature.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/gui_manager.h"

using namespace Orvale;
using test::RealGame;

namespace {
std::string ServerNow() { return ServerConfigManager::instance()->Now().ToText("yyyy-MM-dd HH:mm"); }
}  // namespace

TEST(Start, WaitsForPlayAndLeadsToTheMap) {
    RealGame game;
    game.Run(5);
    EXPECT_EQ(DSystem::instance()->gameCurState, GameState::GAME_STATE_CHECK_REQUIREMENT);
    game.Play("tap BtnPlay\nwait until DSystem.gameCurState GAME_STATE_MAP");
    DSystem::instance()->AddPayMoney(7, TradeFeature::Cheat);
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->payMoney(), 7);
}

TEST(Start, ANewPlayerNeedNotPressPlay) {
    RealGame game("new");
    game.RunUntil([] { return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP; }, "the map");
}

TEST(Start, SpeaksTheStoredLanguageElseTheSystemsFromTheSplashOn) {
    for (const auto& [entries, notice] : {std::pair("{}", "Hinweis"), {R"({"langUse2": 1})", "Notice"}}) {
        RealGame game("mission3", entries);
        engine::Application::pretendedLanguage = "de_DE";
        game.RunUntil([] { return TransitionManager::instance()->BtnPlay->IsActive(); }, "the splash");
        EXPECT_EQ(DUtil::GetString(5178), notice);
    }
}

TEST(Start, NeedsNoNetwork) {
    RealGame game;
    engine::Application::pretendedReachability = false;
    const auto isAtMap = [] {
        EXPECT_FALSE(engine::WebRequests::IsAnyOpen());
        return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP;
    };
    game.Play("tap BtnPlay");
    game.RunUntil(isAtMap, "the map");
    EXPECT_TRUE(DSystem::instance()->isNetworkAvailable());
    EXPECT_TRUE(ServerConfigManager::instance()->HaveServerTime);

    bool isAlive = false;
    DSystem::instance()->QuickCheckNetworkShell(DSystem::instance()->Object(),
                                                [&](bool alive) { isAlive = alive; });
    EXPECT_TRUE(isAlive);
    game.Run(5);
    EXPECT_FALSE(DMessageBox::instance()->IsMessageBoxShowing());
}

TEST(Clock, GoesByTheTimeServiceAndIsReadAgainAfterAPause) {
    RealGame game;
    engine::TimeService::Current().SetDate("2031-12-31 23:59:30");
    game.Run(31);
    EXPECT_EQ(ServerNow(), "2032-01-01 00:00");
    game.Play("call TimeService.PassDays 2\nwait 2 frames");
    EXPECT_EQ(ServerNow(), "2032-01-03 00:00");
    EXPECT_LE(DSystem::instance()->playingTimeInMin, 1) << "the time away is not played time";
}

TEST(Clock, TheMapShowsAlsoWhenTheTimeComesLateOrNever) {
    for (const char* trouble : {"delay 20", "answers false", "fails true"}) {
        RealGame game;
        game.Play(std::string("set TimeService.") + trouble);
        game.GoToMap();
        EXPECT_FALSE(ServerConfigManager::instance()->HaveServerTime) << trouble;
        game.Run(20);
        EXPECT_EQ(ServerConfigManager::instance()->HaveServerTime, engine::TimeService::Current().delay > 0);
    }
}

TEST(Clock, TakesOnlyTheServersForms) {
    RealGame game;
    ServerConfigManager& clock = *ServerConfigManager::instance();
    for (const auto& [text, now] : {std::pair("\"2030/01/02 03:04:05\"", "2030-01-02 03:04"),
                                    {"2029.01.02 03:04:05", "2029-01-02 03:04"},
                                    {"02/01/2028 03:04:05", "2029-01-02 03:04"}}) {
        clock.GetServerTimeOnly(text, "");
        EXPECT_EQ(ServerNow(), now);
    }
}

TEST(End, TheBackKeyOnTheMapAsksAndThenSaves) {
    RealGame game;
    game.GoToMap();
    game.Play("back\nwait 1 seconds");
    ASSERT_EQ(DMessageBox::instance()->messageType, DMessageType::ExitGame);
    DSystem::instance()->userData->payMoney = 9;
    DMessageBox::instance()->YesAction();
    EXPECT_EQ(*game.Flushes().back().Find("payMoney"), "9");
    game.RunUntil([] { return engine::FrameLoop::WantsToQuit(); }, "the end", 2);
}

TEST(End, ComesAlsoWhileTheGamesTimeStandsStill) {
    RealGame game;
    game.Run(0.1f);
    DSystem::instance()->PauseGame();
    DSystem::instance()->DoPreApplicationQuit();
    game.RunUntil([] { return engine::FrameLoop::WantsToQuit(); }, "the end", 2);
}

TEST(End, WhatANewPlayerHasIsOnTheDiskWhenTheGameIsMinimised) {
    RealGame game("new");
    game.Play("wait until DSystem.gameCurState GAME_STATE_MAP");
    engine::FrameLoop::TellPause(true);
    const RealGame::Store store = game.Flushes().back();
    for (const char* key : {"langUse2", "NewUserVersion", "FirstStartTime", "playingTimeInMin"})
        EXPECT_TRUE(store.Find(key)) << key;
}

TEST(Policy, CanBePutOffFourTimes) {
    RealGame game;
    game.GoToMap();
    int answers = 0;
    for (int showing = 1; showing <= 5; ++showing) {
        DSystem::instance()->ShowGDPRPolicy([&] { ++answers; });
        game.Play("wait 0.5 seconds\nback\nwait 0.5 seconds");
        EXPECT_EQ(answers, showing - 1) << "it waits for an answer";
        game.Play(showing < 5 ? "tap Decline" : "tap Understood");
        game.Run(0.5f);
    }
    DSystem::instance()->ShowGDPRPolicy([&] { ++answers; });
    EXPECT_EQ(answers, 6);
    EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Popup_MessageBoxView>());
}

TEST(Notifications, AreAskedForOnceAndNotAtTheFirstStart) {
    RealGame game("mission3", R"({"hasShow_PopUp_CheckNotification": 0})");
    for (const bool asks : {false, true, false}) {
        engine::Notifications::Current().areAllowed = false;
        game.RunUntil([] { return TransitionManager::instance()->BtnPlay->IsActive(); }, "the splash");
        game.Play("tap BtnPlay\nwait until DSystem.gameCurState GAME_STATE_MAP");
        ASSERT_EQ(DMessageBox::instance()->IsMessageBoxShowing(), asks);
        if (asks) DMessageBox::instance()->NoAction();
        game.Restart();
    }
}
