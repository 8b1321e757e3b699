/*
 * Checks what a player earns while away, by moving the stored start of the absence instead of
 * letting time pass. The sums come first, through AFKRewards directly; then the same claim is made
 * by taps, with its popups, a restart and the icon's dot. All tests start on the map, since the
 * fixture goes there before each.
 */
#include <gtest/gtest.h>

#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/afk/afk_icon.h"
#include "meta/afk/afk_rewards.h"
#include "tests/support/real_game.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

struct TimeAway : testing::Test {
    RealGame game{"mission11"};

    TimeAway() { game.GoToMap(); }
    // The start is counted back from the server's time, so a negative number puts it into the
    // future.
    static void BeAway(int minutes) {
        DSystem::instance()->userData->SetAFKStartTime(ServerConfigManager::instance()->lServerTime() -
                                                       minutes * engine::TimeSpan::kMinute);
    }
};

TEST_F(TimeAway, WhatIsLeftOfAPeriodCountsForTheNextClaim) {
    // 25 minutes pay two periods of ten at 100 each, and 5 are left over. With the 5 that follow
    // they make the third period.
    BeAway(25);
    EXPECT_EQ(AFKRewards::Claim().cash, 200);
    EXPECT_EQ(AFKRewards::Claim().cash, 0);
    BeAway(5);
    EXPECT_EQ(AFKRewards::Claim().cash, 100);
}

TEST_F(TimeAway, NothingPaysWithoutARunningClock) {
    // No start has been set yet at this point.
    EXPECT_TRUE(AFKRewards::GetCurrentRewards().empty());
    BeAway(-60);
    EXPECT_EQ(AFKRewards::Claim().cash, 0);
    BeAway(60);
    ServerConfigManager::instance()->HaveServerTime = false;
    EXPECT_EQ(AFKRewards::Claim().cash, 0);
}

TEST_F(TimeAway, OneTapPaysADayAtMostAndSavesIt) {
    const auto cash = DSystem::instance()->gameMoney();
    // Of the 30 hours 24 are paid: 144 periods of 100 make 14400.
    BeAway(30 * 60);
    game.Play("call AFKIcon.Show");
    game.Play("wait 1 seconds\ntap AFKReward\nwait 1 seconds\ntap _btnClaim");
    EXPECT_EQ(DSystem::instance()->gameMoney(), cash + 14400);
    game.Run(1);
    EXPECT_TRUE(Popup_BoxGachaView::Live());
    const auto shows = [](const char* view) {
        return RealGame::Whereabouts().find(view) != std::string::npos;
    };
    // The box takes a varying number of taps; the limit of 60 keeps a popup that never closes from
    // hanging the test.
    for (int taps = 0; taps < 60 && shows("Popup_BoxGacha"); ++taps)
        game.Play("tap 0.5 0.5\nwait 1.5 seconds");
    game.Play("wait 1 seconds\ntap OnExitBtnClick\nwait 1 seconds");
    EXPECT_FALSE(shows("Topmost/")) << RealGame::Whereabouts();
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->gameMoney(), cash + 14400);
    EXPECT_TRUE(AFKRewards::GetCurrentRewards().empty());
}

TEST_F(TimeAway, TheIconsDotLightsWithTheFirstRewardAndOnceADay) {
    game.Play("call AFKIcon.Show\nwait 1 seconds");
    BeAway(5);
    game.Frame();
    EXPECT_FALSE(AFKIcon::Instance->IsHaveNoti);
    BeAway(15);
    game.Frame();
    EXPECT_TRUE(AFKIcon::Instance->IsHaveNoti);
    game.Play("tap AFKReward\nwait 1 seconds\ntap _btnClaim\nwait 2 seconds\nback\nwait 1 seconds");
    // 20 minutes would be enough for a reward, but today's claim keeps the dot off until the day
    // changes.
    BeAway(20);
    game.Frame();
    EXPECT_FALSE(AFKIcon::Instance->IsHaveNoti);
    game.Play("call TimeService.PassDays 1\nwait 3 seconds");
    EXPECT_TRUE(AFKIcon::Instance->IsHaveNoti);
}

}  // namespace
}  // namespace Orvale::test
